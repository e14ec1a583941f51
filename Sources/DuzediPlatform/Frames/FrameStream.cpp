#include "Frames/FrameStream.h"

#include "Frames/FrameGrabber.h"
#include "Frames/PointerPicture.h"
#include "Frames/ScreenChanges.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

using Clock = std::chrono::steady_clock;

/// Ends a wait from another thread.
class Interruption {
public:
    Interruption() = default;
    ~Interruption() { ::close(m_descriptor); }
    Interruption(const Interruption &) = delete;
    Interruption &operator=(const Interruption &) = delete;

    void raise() const { ::eventfd_write(m_descriptor, 1); }
    /// Until it is raised, the time has come, or `other` can be read. Answers whether it is raised.
    [[nodiscard]] bool waitUntil(std::optional<Clock::time_point> time, int other = -1) const
    {
        pollfd descriptors[] = {{m_descriptor, POLLIN, 0}, {other, POLLIN, 0}};
        int patience = -1;
        if (time)
            patience = int(std::max(std::chrono::ceil<std::chrono::milliseconds>(*time - Clock::now()), 0ms).count());
        ::poll(descriptors, 2, patience);
        return descriptors[0].revents != 0;
    }

private:
    int m_descriptor = ::eventfd(0, EFD_CLOEXEC);
};

/// Movies keep one colour for four pixels: these are never torn apart.
QRect wholeColors(const QRect &changed, const QRect &region)
{
    const QRect place = changed.translated(-region.topLeft());
    const QRect whole(QPoint(place.left() & ~1, place.top() & ~1), QPoint(place.right() | 1, place.bottom() | 1));
    return whole.translated(region.topLeft()) & region;
}

/// The rectangles that are read for it: a clock that ticks far from a text being typed doesn't cost the whole screen.
std::vector<QRect> partsOf(const QRegion &changed, const QRect &region)
{
    constexpr int worthOneMore = 1 << 16; // pixels that can be read in the time that a further picture takes
    constexpr std::size_t most = 8;
    const auto area = [](const QRect &rect) { return rect.width() * rect.height(); };
    std::vector<QRect> parts;
    for (const QRect &rect : changed) {
        QRect part = wholeColors(rect, region);
        for (auto other = parts.begin(); other != parts.end();) {
            const QRect both = part | *other;
            if (area(both) > area(part) + area(*other) + worthOneMore) {
                ++other;
                continue;
            }
            part = both;
            parts.erase(other);
            other = parts.begin();
        }
        parts.push_back(part);
    }
    return parts.size() > most ? std::vector{wholeColors(changed.boundingRect(), region)} : parts;
}

}

/// One thread takes the pictures and never waits for the other, which hands them over.
class FrameStream::Work {
public:
    Work(const FrameRequest &request, Receiver receiver)
        : m_request(request)
        , m_receiver(std::move(receiver))
        , m_grabbing([this] { grabFrames(); })
        , m_delivering([this] { deliverFrames(); })
    {
    }
    ~Work()
    {
        m_stop.raise();
        m_grabbing.join();
        m_delivering.join();
    }

private:
    void grabFrames();
    void deliverFrames();
    [[nodiscard]] bool isFull();
    void end(std::optional<GrabError> failure);

    const FrameRequest m_request;
    const Receiver m_receiver;
    const Interruption m_stop;
    std::mutex m_mutex;
    std::condition_variable m_news;
    std::deque<Frame> m_queue;
    bool m_hasEnded = false;
    std::optional<GrabError> m_failure;
    std::thread m_grabbing; // last: they use all of the above
    std::thread m_delivering;
};

void FrameStream::Work::grabFrames()
{
    const QRect &region = m_request.region;
    const auto interval =
        std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(1 / std::max(m_request.rate, 0.1)));
    ScreenChanges changes(region);
    FrameGrabber grabber(region, m_request.queueLimit + 1, m_request.onlyColors);
    XConnection *x = m_request.showsPointer ? XConnection::ofThisThread() : nullptr;
    PointerPicture pointer;
    QRegion changed = region; // not delivered yet
    Clock::time_point due = Clock::now();

    while (!m_stop.waitUntil(due)) {
        changed += changes.take();
        if (x) {
            const PointerPicture before = std::exchange(pointer, PointerPicture::current(*x));
            if (!pointer.looksLike(before))
                changed += (QRegion(before.pixels()) + pointer.pixels()) & region;
        }
        if (changed.isEmpty()) {
            // A picture is taken as soon as something was painted. The server doesn't tell of the pointer, and much of
            // what programs paint lies elsewhere.
            const Clock::time_point lookedAt = Clock::now();
            due = std::max(due, lookedAt + interval / 4);
            const std::optional<Clock::time_point> next = x ? std::optional(lookedAt + interval) : std::nullopt;
            if (!changes.hasMore() && m_stop.waitUntil(next, changes.fileDescriptor()))
                break;
            continue;
        }
        due = std::max(due + interval, Clock::now() + interval * 3 / 4); // in step, but never two at once
        if (isFull())
            continue;
        const Clock::time_point now = Clock::now();
        const std::vector<QRect> parts = partsOf(changed, region);
        for (const QRect &part : parts) {
            auto picture = grabber.grab(part);
            if (!picture)
                return end(picture.error());
            pointer.paintOn(*picture, part.topLeft());
            const std::lock_guard lock(m_mutex);
            m_queue.push_back({*std::move(picture), part.topLeft() - region.topLeft(), now, &part == &parts.back()});
            m_news.notify_one();
        }
        changed = {};
    }
    end(std::nullopt);
}

void FrameStream::Work::deliverFrames()
{
    std::unique_lock lock(m_mutex);
    while (true) {
        m_news.wait(lock, [this] { return !m_queue.empty() || m_hasEnded; });
        if (m_queue.empty())
            break;
        {
            const Frame frame = std::move(m_queue.front());
            lock.unlock();
            m_receiver.frame(frame);
        }
        lock.lock();
        m_queue.pop_front(); // only now: the receiver's frame counts as waiting, too
    }
    const auto failure = m_failure;
    lock.unlock();
    if (failure && m_receiver.failed)
        m_receiver.failed(*failure);
}

bool FrameStream::Work::isFull()
{
    const std::lock_guard lock(m_mutex);
    return m_queue.size() >= m_request.queueLimit;
}

void FrameStream::Work::end(std::optional<GrabError> failure)
{
    {
        const std::lock_guard lock(m_mutex);
        m_hasEnded = true;
        m_failure = failure;
    }
    m_news.notify_one();
}

FrameStream::FrameStream(const FrameRequest &request, Receiver receiver)
    : m_work(std::make_unique<Work>(request, std::move(receiver)))
{
}

FrameStream::~FrameStream() = default;

}
