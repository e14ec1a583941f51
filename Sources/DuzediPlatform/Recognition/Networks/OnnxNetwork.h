#pragma once

#include <QString>

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <stop_token>
#include <string>
#include <vector>

namespace duzedi {

/// Numbers for a network with their dimensions. The numbers stay with their owner.
class TensorView {
public:
    using Shape = std::vector<std::int64_t>;

    TensorView(std::span<const float> values, Shape shape);
    TensorView(std::span<const std::int64_t> values, Shape shape);
    TensorView(std::span<const bool> values, Shape shape);

private:
    friend class OnnxNetwork;

    const void *m_data;
    std::size_t m_byteCount;
    int m_type; // as ONNX numbers it
    Shape m_shape;
};

struct Tensor {
    std::vector<float> values;
    TensorView::Shape shape;
};

/// A neural network in an ONNX file. Several threads may run it at a time; each run takes one.
class OnnxNetwork {
public:
    struct Input {
        std::string name;
        TensorView::Shape shape; // -1 where any number will do
    };

    /// Nothing where the file, or the library that runs it, is missing or damaged.
    [[nodiscard]] static std::optional<OnnxNetwork> open(const QString &file);

    [[nodiscard]] const std::vector<Input> &inputs() const { return m_inputs; }
    /// The first output for these inputs, which are in the order of `inputs`. Nothing when it was stopped or can't be
    /// computed.
    [[nodiscard]] std::optional<Tensor> run(std::span<const TensorView> inputs, const std::stop_token &stop) const;

private:
    OnnxNetwork() = default;

    std::shared_ptr<struct OnnxSession> m_session;
    std::vector<Input> m_inputs;
    std::string m_output;
};

/// Where the library and the networks lie that come with the program.
[[nodiscard]] QString networkFolder();

}
