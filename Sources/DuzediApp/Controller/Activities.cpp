#include "Controller/Activities.h"

#include <algorithm>
#include <vector>

namespace duzedi {

struct Activities::Begun {
    AppViewState state;
    std::function<void()> stop;
};

struct Activities::Living {
    std::vector<const Begun *> begun; // the newest last
    AppViewState resting = AppViewState::idle;
    std::function<void()> changed = [] {};

    [[nodiscard]] const Begun *recording() const
    {
        const auto found =
            std::find_if(begun.rbegin(), begun.rend(), [](const Begun *activity) { return activity->stop != nullptr; });
        return found == begun.rend() ? nullptr : *found;
    }
};

Activities::Activities()
    : m_living(std::make_shared<Living>())
{
}

Activities::~Activities()
{
    setChanged([] {});
}

void Activities::setChanged(std::function<void()> report)
{
    m_living->changed = std::move(report);
}

Activity Activities::begin(AppViewState state, std::function<void()> stop)
{
    const auto end = [living = m_living](const Begun *activity) {
        std::erase(living->begun, activity);
        delete activity;
        living->changed();
    };
    const std::shared_ptr<const Begun> activity(new Begun{state, std::move(stop)}, end);
    m_living->begun.push_back(activity.get());
    m_living->resting = AppViewState::idle;
    m_living->changed();
    return activity;
}

void Activities::rest(AppViewState state)
{
    m_living->resting = state;
    m_living->changed();
}

AppViewState Activities::state() const
{
    return m_living->begun.empty() ? m_living->resting : m_living->begun.back()->state;
}

AppViewState Activities::iconState() const
{
    const Begun *recording = m_living->recording();
    return recording ? recording->state : state();
}

bool Activities::isRecording() const
{
    return m_living->recording() != nullptr;
}

void Activities::stopRecording() const
{
    if (const Begun *recording = m_living->recording()) {
        const auto stop = recording->stop; // ends the activity
        stop();
    }
}

}
