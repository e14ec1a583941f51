#include "Scrolling/LongshotRun.h"

#include "Shell/Log/RuntimeLogger.h"

#include <QFile>

#include <algorithm>
#include <thread>

namespace duzedi {

using namespace std::chrono_literals;

namespace {

constexpr auto timeBetweenLooks = 15ms;
constexpr auto timeAtRest = 100ms; // without a change: nothing moves any more
constexpr auto timeToSettle = 250ms; // after a hand's scrolling, until the page marks what now lies under the pointer
constexpr auto shortestAnswer = 200ms; // of a program, to a turn of the wheel
constexpr auto longestUnrest = 1500ms; // where that can't be told
constexpr auto timeToFindBack = 600ms; // for a hand that scrolls too far
constexpr int unmatchedLimit = 5;
constexpr int blankLimit = 8; // frames of nothing: whether the page still moves can't be seen
constexpr int blankBeginning = 25; // turns of the wheel until something must appear
constexpr qint64 memoryReserve = 400 << 20; // bytes, for the file and for other programs

/// What programs can still use without swapping.
qint64 availableMemory()
{
    QFile file(QStringLiteral("/proc/meminfo"));
    if (!file.open(QIODevice::ReadOnly))
        return std::numeric_limits<qint64>::max();
    for (const QByteArray &line : file.readAll().split('\n')) {
        if (line.startsWith("MemAvailable:"))
            return line.mid(13).trimmed().chopped(3).toLongLong() * 1024;
    }
    return std::numeric_limits<qint64>::max();
}

QString logText(const LongshotOverlapMatch &overlap)
{
    return QStringLiteral("shift=%1 topFixed=%2 bottomFixed=%3 leftFixed=%4 rightFixed=%5 score=%6")
        .arg(overlap.shift)
        .arg(overlap.exclusions.topHeight)
        .arg(overlap.exclusions.bottomHeight)
        .arg(overlap.exclusions.leftWidth)
        .arg(overlap.exclusions.rightWidth)
        .arg(std::max(1 - overlap.cost, 0.0), 0, 'f', 3);
}

}

LongshotRun::LongshotRun(XConnection &x, LongshotSession session, Controls &controls, Reports reports)
    : m_session(std::move(session))
    , m_controls(controls)
    , m_reports(std::move(reports))
    , m_scroller(x, m_session.region, m_session.panels, m_session.config.speed)
    , m_watch(m_session.region)
    , m_preview(m_session.previewWidth)
{
}

LongshotResult LongshotRun::run()
{
    if (!takeFirstFrame())
        return {};
    while (!m_controls.isStopped && !m_hasEnded && !hasReachedLimit()) {
        if (m_controls.isAutomatic)
            scrollOn();
        else
            followHand();
    }
    m_scroller.letPointerIn();
    const bool isEndLost = m_page->finish();
    return {{m_page, &m_page->picture()}, isEndLost || (!m_controls.isStopped && !m_hasEnded)};
}

bool LongshotRun::takeFirstFrame()
{
    if (m_controls.isAutomatic) {
        m_scroller.fetchPointer();
        m_scroller.keepPointerOff();
        m_wasAutomatic = true;
    }
    while (!waitForRest()) {
        if (m_controls.isStopped)
            return false;
    }
    if (!m_page->begin(m_watch.picture(), m_watch.sample()))
        return false;
    showPreview();
    return true;
}

void LongshotRun::scrollOn()
{
    if (!std::exchange(m_wasAutomatic, true)) {
        m_scroller.fetchPointer();
        m_scroller.forgetTurns();
        m_hasMoved = false;
        m_still = 0;
        m_unmatched = 0;
    }
    if (m_unmatched == 0) { // else the same place is looked at again
        if (!m_scroller.canTurn()) {
            m_scroller.letPointerIn(); // the user may need the page
            setStatus(LongshotStatus::pointerAway);
            std::this_thread::sleep_for(timeBetweenLooks);
            return;
        }
        setStatus(LongshotStatus::scrolling);
        // A slow program may still be about to move by the last turn: another whole one could lead too far. And where
        // something else has appeared, such as another workspace, there is nothing to turn the wheel for.
        if (m_watch.look() == RegionWatch::News::changed && !m_page->recognises(m_watch.sample())) {
            RuntimeLogger::log(QStringLiteral("longshot auto scroll held reason=otherContent"));
        } else if (m_still == 0 || m_page->isBlank()) {
            m_turned = Clock::now();
            m_scroller.turn(m_page->largestStep());
        } else if (m_still > 1) {
            m_scroller.nudge();
        }
    }
    if (waitForRest())
        add(true);
    else if (!m_controls.isStopped && ++m_unmatched >= unmatchedLimit)
        goOnByHand(LongshotStatus::lost);
}

void LongshotRun::followHand()
{
    if (std::exchange(m_wasAutomatic, false)) {
        m_scroller.letPointerIn();
        if (!m_status || *m_status == LongshotStatus::scrolling || *m_status == LongshotStatus::pointerAway)
            setStatus(LongshotStatus::byHand);
        m_lastFit = Clock::now();
    }
    if (m_watch.look() == RegionWatch::News::changed) {
        m_movedByHand = Clock::now();
        add(false, false);
    } else if (m_movedByHand && Clock::now() - *m_movedByHand >= timeToSettle) {
        m_movedByHand.reset();
        add(false);
    } else {
        std::this_thread::sleep_for(timeBetweenLooks);
    }
}

/// False when there is no frame: the screen can't be read, or the run was stopped meanwhile.
bool LongshotRun::waitForRest()
{
    const LongshotSample before = m_watch.sample();
    const auto pace = std::chrono::duration<double>(sampleInterval(m_session.config.speed));
    const Clock::time_point begin = Clock::now();
    Clock::time_point lastChange = begin;
    LongshotSample compared;
    Clock::time_point lastComparison = begin;
    bool canBeRead = false;
    while (!m_controls.isStopped) {
        const RegionWatch::News news = m_watch.look();
        const Clock::time_point now = Clock::now();
        canBeRead = news != RegionWatch::News::failed;
        if (news == RegionWatch::News::changed) {
            if (lastChange == begin)
                m_answered = now;
            lastChange = now;
        }
        const bool hasMoved = m_watch.sample() != before;
        const bool rests = now - lastChange >= timeAtRest && now - begin >= timeToAnswer(hasMoved);
        if ((rests && (!hasMoved || now - begin >= pace)) || now - begin >= longestUnrest)
            return canBeRead;
        // An animation never rests, but the page around it does.
        if (now - begin >= pace && now - lastComparison >= timeAtRest) {
            if (LongshotOverlapMatcher::match(compared, m_watch.sample()).kind == LongshotOverlapMatch::Kind::still)
                return canBeRead;
            compared = m_watch.sample();
            lastComparison = now;
        }
        std::this_thread::sleep_for(timeBetweenLooks);
    }
    return false;
}

/// A busy program takes longer than usual: only one that stays silent in spite of all patience has nothing more to
/// show.
LongshotRun::Clock::duration LongshotRun::timeToAnswer(bool hasChanged) const
{
    const Clock::duration usual = shortestAnswer * (m_page->isBlank() ? 1 : m_still + 1);
    return hasChanged ? usual : std::max(usual, 2 * m_slowestAnswer);
}

void LongshotRun::add(bool isStep, bool isAtRest)
{
    if (availableMemory() < memoryReserve) {
        m_isOutOfMemory = true;
        return;
    }
    const auto added = m_page->add(m_watch.picture(), m_watch.sample(),
                                   {.isStep = isStep,
                                    .expectedShift = isStep ? m_scroller.expectedShift() : std::nullopt,
                                    .isAtRest = isAtRest,
                                    .pointerRow = isStep ? std::nullopt : m_scroller.pointerRow()});
    m_isOutOfMemory = added.isOutOfMemory;
    if (added.overlap.kind == LongshotOverlapMatch::Kind::unknown) {
        if (isStep) {
            RuntimeLogger::log(QStringLiteral("longshot match retry ") + logText(added.overlap));
            if (++m_unmatched >= unmatchedLimit)
                goOnByHand(LongshotStatus::lost);
        } else if (Clock::now() - m_lastFit > timeToFindBack) {
            setStatus(LongshotStatus::lost);
        }
        return;
    }
    m_unmatched = 0;
    m_lastFit = Clock::now();
    if (!isStep)
        setStatus(LongshotStatus::byHand);
    if (added.hasChanged) {
        if (isStep && added.overlap.kind == LongshotOverlapMatch::Kind::moved)
            RuntimeLogger::log(QStringLiteral("longshot match accepted frame=%1 ").arg(m_page->frameCount())
                               + logText(added.overlap));
        showPreview();
    }
    if (!isStep)
        return;
    if (added.overlap.kind == LongshotOverlapMatch::Kind::still) {
        stayStill();
    } else {
        m_scroller.learn(added.overlap.shift);
        m_slowestAnswer = std::max(m_slowestAnswer, m_answered - m_turned);
        m_hasMoved = true;
        m_still = 0;
        m_hasEnded = m_page->guessesInARow() > blankLimit;
    }
}

void LongshotRun::stayStill()
{
    const std::int64_t limit = m_page->isBlank() ? blankBeginning : m_session.config.stableBottomFrames;
    if (++m_still < std::max<std::int64_t>(limit, 1))
        return;
    RuntimeLogger::log(QStringLiteral("longshot stable bottom detected frames=%1").arg(m_still));
    if (m_hasMoved)
        m_hasEnded = true;
    else
        goOnByHand(LongshotStatus::nothingScrolls);
}

void LongshotRun::goOnByHand(LongshotStatus reason)
{
    m_controls.isAutomatic = false;
    setStatus(reason);
}

void LongshotRun::showPreview()
{
    m_preview.update(m_page->picture().rows(), m_page->changedFrom());
    const PixelRows rows = m_preview.rows();
    const QImage reduced(reinterpret_cast<const uchar *>(rows.first), rows.width, rows.height, rows.width * 4,
                         QImage::Format_RGB32);
    const QSize box(m_session.previewWidth, m_session.previewHeight);
    const QSize size = reduced.width() > box.width() || reduced.height() > box.height()
        ? reduced.size().scaled(box, Qt::KeepAspectRatio).expandedTo({1, 1})
        : reduced.size();
    m_reports.preview({reduced.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation).copy(),
                       m_page->frameCount(), m_page->picture().height()});
}

void LongshotRun::setStatus(LongshotStatus status)
{
    if (std::exchange(m_status, status) != status)
        m_reports.status(status);
}

bool LongshotRun::hasReachedLimit() const
{
    constexpr std::int64_t shortestLimit = 90;
    const std::chrono::seconds time(std::max(m_session.config.timeoutSec, shortestLimit));
    return m_isOutOfMemory || m_page->frameCount() >= m_session.config.maxFrames || Clock::now() - m_begin > time;
}

}
