#pragma once

#include "Controller/FlowHost.h"
#include "Preferences/AppPreferences.h"

#include <gtest/gtest.h>

namespace duzedi::testing {

/// A program that does nothing else than the flow that asks it.
class IdleHost final : public FlowHost {
public:
    Activities &activities() override { return m_activities; }
    const AppPreferences &preferences() const override { return m_preferences; }
    bool updatePreferences(const std::function<void(AppPreferences &)> &) override { return false; }
    void rememberInPreferences(const std::function<void(AppPreferences &)> &) override { }
    void prepareCapture(std::function<void()> begin) override { begin(); }
    void setLastMessage(const QString &) override { }
    void showError(const QString &message) override { ADD_FAILURE() << message.toStdString(); }

private:
    Activities m_activities;
    AppPreferences m_preferences;
};

}
