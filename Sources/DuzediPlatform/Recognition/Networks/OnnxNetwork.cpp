#include "Recognition/Networks/OnnxNetwork.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QLibrary>

#include <array>
#include <cstddef>
#include <utility>

namespace duzedi {

struct OnnxSession;

namespace {

// The library's C interface, as far as it is used. No package brings its header, but the places of its functions and
// the numbers of its types never change.
struct Status;
struct Environment;
struct SessionOptions;
struct RunOptions;
struct Value;
struct MemoryInfo;
struct TypeInfo;
struct Dimensions;
struct Allocator;

constexpr std::uint32_t interfaceVersion = 20;
constexpr int errorsOnly = 3;
constexpr int allOptimizations = 99;
constexpr int arenaAllocator = 1;
constexpr int defaultMemory = 0;
constexpr int floatType = 1;
constexpr int integerType = 7;
constexpr int boolType = 9;

template <std::size_t count>
using Unused = std::array<void *, count>;

struct Functions {
    Unused<2> unused0;
    const char *(*getErrorMessage)(const Status *);
    Status *(*createEnv)(int logLevel, const char *name, Environment **);
    Unused<3> unused4;
    Status *(*createSession)(const Environment *, const char *path, const SessionOptions *, OnnxSession **);
    Unused<1> unused8;
    Status *(*run)(OnnxSession *, const RunOptions *, const char *const *inputNames, const Value *const *inputs,
                   std::size_t inputCount, const char *const *outputNames, std::size_t outputCount, Value **outputs);
    Status *(*createSessionOptions)(SessionOptions **);
    Unused<12> unused11;
    Status *(*setSessionGraphOptimizationLevel)(SessionOptions *, int);
    Status *(*setIntraOpNumThreads)(SessionOptions *, int);
    Unused<5> unused25;
    Status *(*sessionGetInputCount)(const OnnxSession *, std::size_t *);
    Unused<2> unused31;
    Status *(*sessionGetInputTypeInfo)(const OnnxSession *, std::size_t index, TypeInfo **);
    Unused<2> unused34;
    Status *(*sessionGetInputName)(const OnnxSession *, std::size_t index, Allocator *, char **);
    Status *(*sessionGetOutputName)(const OnnxSession *, std::size_t index, Allocator *, char **);
    Unused<1> unused38;
    Status *(*createRunOptions)(RunOptions **);
    Unused<6> unused40;
    Status *(*runOptionsSetTerminate)(RunOptions *);
    Unused<2> unused47;
    Status *(*createTensorWithData)(const MemoryInfo *, void *data, std::size_t byteCount, const std::int64_t *shape,
                                    std::size_t dimensionCount, int type, Value **);
    Unused<1> unused50;
    Status *(*getTensorMutableData)(Value *, void **);
    Unused<3> unused52;
    Status *(*castTypeInfoToTensorInfo)(const TypeInfo *, const Dimensions **);
    Unused<5> unused56;
    Status *(*getDimensionsCount)(const Dimensions *, std::size_t *);
    Status *(*getDimensions)(const Dimensions *, std::int64_t *, std::size_t count);
    Unused<2> unused63;
    Status *(*getTensorTypeAndShape)(const Value *, Dimensions **);
    Unused<3> unused66;
    Status *(*createCpuMemoryInfo)(int allocator, int memory, MemoryInfo **);
    Unused<6> unused70;
    Status *(*allocatorFree)(Allocator *, void *);
    Unused<1> unused77;
    Status *(*getAllocatorWithDefaultOptions)(Allocator **);
    Unused<14> unused79;
    void (*releaseStatus)(Status *);
    void (*releaseMemoryInfo)(MemoryInfo *);
    void (*releaseSession)(OnnxSession *);
    void (*releaseValue)(Value *);
    void (*releaseRunOptions)(RunOptions *);
    void (*releaseTypeInfo)(TypeInfo *);
    void (*releaseTensorTypeAndShapeInfo)(Dimensions *);
    void (*releaseSessionOptions)(SessionOptions *);
};
static_assert(offsetof(Functions, releaseSessionOptions) == 100 * sizeof(void *));

struct Base {
    const Functions *(*getApi)(std::uint32_t version);
    const char *(*getVersionString)();
};

/// The library, opened when it is needed for the first time.
struct Runtime {
    const Functions *functions = nullptr;
    Environment *environment = nullptr;
    MemoryInfo *memory = nullptr;
    Allocator *allocator = nullptr;

    static const Runtime &instance()
    {
        static const Runtime runtime = open();
        return runtime;
    }

    [[nodiscard]] const Functions *operator->() const { return functions; }

private:
    static Runtime open();
};

const Runtime &runtime()
{
    return Runtime::instance();
}

/// Whether a call succeeded; why not goes to the log.
bool succeeded(const Functions &functions, Status *status)
{
    if (!status)
        return true;
    qWarning("ONNX Runtime: %s", functions.getErrorMessage(status));
    functions.releaseStatus(status);
    return false;
}

bool succeeded(Status *status)
{
    return succeeded(*runtime().functions, status);
}

Runtime Runtime::open()
{
    QLibrary library(networkFolder() + QStringLiteral("/libonnxruntime.so"));
    const auto getBase = reinterpret_cast<const Base *(*)()>(library.resolve("OrtGetApiBase"));
    Runtime opened;
    const Functions *functions = getBase ? getBase()->getApi(interfaceVersion) : nullptr;
    if (functions && succeeded(*functions, functions->createEnv(errorsOnly, "ruzidizo", &opened.environment))
        && succeeded(*functions, functions->createCpuMemoryInfo(arenaAllocator, defaultMemory, &opened.memory))
        && succeeded(*functions, functions->getAllocatorWithDefaultOptions(&opened.allocator)))
        opened.functions = functions;
    return opened;
}

template <auto release>
struct Released {
    template <typename Object>
    void operator()(Object *object) const
    {
        (runtime().functions->*release)(object);
    }
};
template <typename Object, auto release>
using Owned = std::unique_ptr<Object, Released<release>>;
using OwnedValue = Owned<Value, &Functions::releaseValue>;

/// Calls a function whose last argument receives what it makes.
template <typename Pointer, typename Function, typename... Arguments>
Pointer make(Function function, Arguments... arguments)
{
    typename Pointer::pointer object = nullptr;
    return succeeded(function(arguments..., &object)) ? Pointer(object) : Pointer();
}

TensorView::Shape shapeOf(const Dimensions *dimensions)
{
    std::size_t count = 0;
    if (!succeeded(runtime()->getDimensionsCount(dimensions, &count)))
        return {};
    TensorView::Shape shape(count);
    return succeeded(runtime()->getDimensions(dimensions, shape.data(), count)) ? shape : TensorView::Shape();
}

std::string takeName(Status *(*getName)(const OnnxSession *, std::size_t, Allocator *, char **),
                     const OnnxSession *session, std::size_t index)
{
    char *text = nullptr;
    if (!succeeded(getName(session, index, runtime().allocator, &text)))
        return {};
    std::string name = text;
    succeeded(runtime()->allocatorFree(runtime().allocator, text));
    return name;
}

OnnxNetwork::Input inputOf(const OnnxSession *session, std::size_t index)
{
    const auto type =
        make<Owned<TypeInfo, &Functions::releaseTypeInfo>>(runtime()->sessionGetInputTypeInfo, session, index);
    const Dimensions *dimensions = nullptr;
    if (!type || !succeeded(runtime()->castTypeInfoToTensorInfo(type.get(), &dimensions)) || !dimensions)
        return {};
    return {takeName(runtime()->sessionGetInputName, session, index), shapeOf(dimensions)};
}

}

TensorView::TensorView(std::span<const float> values, Shape shape)
    : m_data(values.data())
    , m_byteCount(values.size_bytes())
    , m_type(floatType)
    , m_shape(std::move(shape))
{
}

TensorView::TensorView(std::span<const std::int64_t> values, Shape shape)
    : m_data(values.data())
    , m_byteCount(values.size_bytes())
    , m_type(integerType)
    , m_shape(std::move(shape))
{
}

TensorView::TensorView(std::span<const bool> values, Shape shape)
    : m_data(values.data())
    , m_byteCount(values.size_bytes())
    , m_type(boolType)
    , m_shape(std::move(shape))
{
}

std::optional<OnnxNetwork> OnnxNetwork::open(const QString &file)
{
    if (!QFile::exists(file) || !runtime().functions)
        return std::nullopt;
    const auto options =
        make<Owned<SessionOptions, &Functions::releaseSessionOptions>>(runtime()->createSessionOptions);
    if (!options || !succeeded(runtime()->setSessionGraphOptimizationLevel(options.get(), allOptimizations))
        || !succeeded(runtime()->setIntraOpNumThreads(options.get(), 1)))
        return std::nullopt;
    const QByteArray path = QFile::encodeName(file);
    OnnxSession *session = nullptr;
    if (!succeeded(runtime()->createSession(runtime().environment, path.constData(), options.get(), &session)))
        return std::nullopt;

    OnnxNetwork network;
    network.m_session = {session, runtime()->releaseSession};
    std::size_t inputCount = 0;
    if (!succeeded(runtime()->sessionGetInputCount(session, &inputCount)))
        return std::nullopt;
    for (std::size_t index = 0; index < inputCount; ++index)
        network.m_inputs.push_back(inputOf(session, index));
    network.m_output = takeName(runtime()->sessionGetOutputName, session, 0);
    return network;
}

std::optional<Tensor> OnnxNetwork::run(std::span<const TensorView> inputs, const std::stop_token &stop) const
{
    const auto options = make<Owned<RunOptions, &Functions::releaseRunOptions>>(runtime()->createRunOptions);
    if (!options || inputs.size() != m_inputs.size())
        return std::nullopt;
    std::vector<OwnedValue> owned;
    std::vector<const Value *> values;
    std::vector<const char *> names;
    for (std::size_t index = 0; index < inputs.size(); ++index) {
        const TensorView &input = inputs[index];
        owned.push_back(make<OwnedValue>(runtime()->createTensorWithData, runtime().memory,
                                         const_cast<void *>(input.m_data), input.m_byteCount, input.m_shape.data(),
                                         input.m_shape.size(), input.m_type));
        if (!owned.back())
            return std::nullopt;
        values.push_back(owned.back().get());
        names.push_back(m_inputs[index].name.c_str());
    }

    const std::stop_callback onStop(stop, [&] { succeeded(runtime()->runOptionsSetTerminate(options.get())); });
    if (stop.stop_requested())
        return std::nullopt;
    const char *outputName = m_output.c_str();
    Value *outputValue = nullptr;
    Status *status = runtime()->run(m_session.get(), options.get(), names.data(), values.data(), values.size(),
                                    &outputName, 1, &outputValue);
    const OwnedValue output(outputValue);
    if (stop.stop_requested() && status) {
        runtime()->releaseStatus(status);
        return std::nullopt;
    }
    if (!succeeded(status))
        return std::nullopt;

    const auto dimensions = make<Owned<Dimensions, &Functions::releaseTensorTypeAndShapeInfo>>(
        runtime()->getTensorTypeAndShape, output.get());
    void *data = nullptr;
    if (!dimensions || !succeeded(runtime()->getTensorMutableData(output.get(), &data)))
        return std::nullopt;
    Tensor tensor{{}, shapeOf(dimensions.get())};
    std::size_t count = 1;
    for (const std::int64_t dimension : tensor.shape)
        count *= static_cast<std::size_t>(dimension);
    const auto *first = static_cast<const float *>(data);
    tensor.values.assign(first, first + count);
    return tensor;
}

QString networkFolder()
{
    return QDir::cleanPath(QCoreApplication::applicationDirPath() + QStringLiteral("/../lib/ruzidizo"));
}

}
