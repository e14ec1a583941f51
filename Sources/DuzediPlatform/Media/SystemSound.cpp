#include "Media/SystemSound.h"

#include <pulse/pulseaudio.h>

#include <string>
#include <utility>

namespace duzedi {

/// All of it happens on the thread of PulseAudio's loop, but for the beginning and the end.
class SystemSound::Connection {
public:
    explicit Connection(Receiver receiver)
        : m_receiver(std::move(receiver))
        , m_loop(pa_threaded_mainloop_new())
        , m_context(pa_context_new(pa_threaded_mainloop_get_api(m_loop), "Ruzidizo"))
    {
        pa_context_set_state_callback(
            m_context, [](pa_context *, void *self) { of(self).contextChanged(); }, this);
        pa_context_set_subscribe_callback(
            m_context, [](pa_context *, pa_subscription_event_type_t, std::uint32_t, void *self) { of(self).follow(); },
            this);
        if (pa_context_connect(m_context, nullptr, PA_CONTEXT_NOFLAGS, nullptr) < 0)
            m_outcome = Outcome::failed;
        pa_threaded_mainloop_start(m_loop);
    }
    ~Connection()
    {
        pa_threaded_mainloop_lock(m_loop);
        pa_context_set_state_callback(m_context, nullptr, nullptr);
        pa_context_set_subscribe_callback(m_context, nullptr, nullptr);
        dropStream();
        pa_context_disconnect(m_context); // ends its open questions, too
        pa_context_unref(m_context);
        pa_threaded_mainloop_unlock(m_loop);
        pa_threaded_mainloop_stop(m_loop);
        pa_threaded_mainloop_free(m_loop);
    }
    Connection(const Connection &) = delete;
    Connection &operator=(const Connection &) = delete;

    [[nodiscard]] bool waitUntilListening()
    {
        pa_threaded_mainloop_lock(m_loop);
        while (m_outcome == Outcome::open)
            pa_threaded_mainloop_wait(m_loop);
        pa_threaded_mainloop_unlock(m_loop);
        return m_outcome == Outcome::listening;
    }

private:
    enum class Outcome { open, listening, failed };

    static Connection &of(void *self) { return *static_cast<Connection *>(self); }

    void decide(Outcome outcome)
    {
        if (m_outcome != Outcome::open)
            return;
        m_outcome = outcome;
        pa_threaded_mainloop_signal(m_loop, 0);
    }

    void contextChanged()
    {
        const pa_context_state_t state = pa_context_get_state(m_context);
        if (state == PA_CONTEXT_READY) {
            constexpr auto outputs =
                static_cast<pa_subscription_mask_t>(PA_SUBSCRIPTION_MASK_SERVER | PA_SUBSCRIPTION_MASK_SINK);
            forget(pa_context_subscribe(m_context, outputs, nullptr, nullptr));
            follow();
        } else if (!PA_CONTEXT_IS_GOOD(state)) {
            decide(Outcome::failed);
        }
    }

    /// Asks for the default output, then for the source that carries what it plays.
    void follow()
    {
        forget(pa_context_get_server_info(
            m_context,
            [](pa_context *context, const pa_server_info *server, void *self) {
                if (!server || !server->default_sink_name)
                    return of(self).decide(Outcome::failed);
                forget(pa_context_get_sink_info_by_name(
                    context, server->default_sink_name,
                    [](pa_context *, const pa_sink_info *sink, int end, void *listener) {
                        if (sink && sink->monitor_source_name)
                            of(listener).listenTo(sink->monitor_source_name);
                        else if (end < 0)
                            of(listener).decide(Outcome::failed);
                    },
                    self));
            },
            this));
    }

    void listenTo(const char *source)
    {
        const bool isAlive = m_stream && PA_STREAM_IS_GOOD(pa_stream_get_state(m_stream));
        if (isAlive && m_source == source)
            return;
        dropStream();
        m_source = source;
        const pa_sample_spec format{.format = PA_SAMPLE_FLOAT32LE, .rate = rate, .channels = 2};
        m_stream = pa_stream_new(m_context, "Screen recording", &format, nullptr);
        if (!m_stream)
            return decide(Outcome::failed);
        pa_stream_set_state_callback(
            m_stream, [](pa_stream *, void *self) { of(self).streamChanged(); }, this);
        pa_stream_set_read_callback(
            m_stream, [](pa_stream *, std::size_t, void *self) { of(self).readTimed(); }, this);
        constexpr auto standard = static_cast<std::uint32_t>(-1);
        const pa_buffer_attr buffer{.maxlength = standard,
                                    .tlength = standard,
                                    .prebuf = standard,
                                    .minreq = standard,
                                    .fragsize = 1024 * sampleBytes};
        // Were the output unplugged, the server would otherwise move us to any source: a microphone.
        constexpr auto flags =
            static_cast<pa_stream_flags_t>(PA_STREAM_DONT_MOVE | PA_STREAM_ADJUST_LATENCY | PA_STREAM_AUTO_TIMING_UPDATE
                                           | PA_STREAM_INTERPOLATE_TIMING);
        if (pa_stream_connect_record(m_stream, source, &buffer, flags) < 0)
            decide(Outcome::failed);
    }

    void streamChanged()
    {
        const pa_stream_state_t state = pa_stream_get_state(m_stream);
        if (state == PA_STREAM_READY)
            decide(Outcome::listening);
        else if (!PA_STREAM_IS_GOOD(state))
            decide(Outcome::failed);
    }

    /// How old the sound is can't be told until the server has answered once while it flows. It waits for that.
    void readTimed()
    {
        if (m_isTimed)
            return read();
        if (std::exchange(m_asksForTime, true))
            return;
        forget(pa_stream_update_timing_info(
            m_stream,
            [](pa_stream *, int success, void *self) {
                of(self).m_asksForTime = false;
                of(self).m_isTimed = success != 0;
                if (success != 0)
                    of(self).read();
            },
            this));
    }

    void read()
    {
        const void *data = nullptr;
        std::size_t bytes = 0;
        while (pa_stream_peek(m_stream, &data, &bytes) == 0 && bytes > 0) {
            pa_usec_t age = 0;
            int isAhead = 0; // the sound is still on its way to the ear
            if (data && pa_stream_get_latency(m_stream, &age, &isAhead) == 0) {
                const std::chrono::microseconds past(isAhead ? -static_cast<std::int64_t>(age)
                                                             : static_cast<std::int64_t>(age));
                m_receiver({static_cast<const float *>(data), bytes / sizeof(float)},
                           std::chrono::steady_clock::now() - past);
            }
            pa_stream_drop(m_stream);
        }
    }

    void dropStream()
    {
        if (!m_stream)
            return;
        pa_stream_set_state_callback(m_stream, nullptr, nullptr);
        pa_stream_set_read_callback(m_stream, nullptr, nullptr);
        pa_stream_disconnect(m_stream);
        pa_stream_unref(m_stream);
        m_stream = nullptr;
        m_isTimed = false;
        m_asksForTime = false;
    }

    static void forget(pa_operation *operation)
    {
        if (operation)
            pa_operation_unref(operation);
    }

    static constexpr std::uint32_t sampleBytes = 2 * sizeof(float);

    Receiver m_receiver;
    pa_threaded_mainloop *m_loop;
    pa_context *m_context;
    pa_stream *m_stream = nullptr;
    bool m_isTimed = false;
    bool m_asksForTime = false;
    std::string m_source;
    Outcome m_outcome = Outcome::open;
};

SystemSound::SystemSound(std::unique_ptr<Connection> connection)
    : m_connection(std::move(connection))
{
}

SystemSound::~SystemSound() = default;

std::unique_ptr<SystemSound> SystemSound::listen(Receiver receiver)
{
    auto connection = std::make_unique<Connection>(std::move(receiver));
    if (!connection->waitUntilListening())
        return nullptr;
    return std::unique_ptr<SystemSound>(new SystemSound(std::move(connection)));
}

}
