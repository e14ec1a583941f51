#pragma once

#include "Values/TextEnum.h"

namespace duzedi {

DUZEDI_TEXT_ENUM(AppPermission, screenRecording, accessibility)

struct AppPermissionSnapshot {
    bool screenRecordingGranted = false;
    bool accessibilityGranted = false;

    [[nodiscard]] bool isGranted(AppPermission permission) const
    {
        return permission == AppPermission::screenRecording ? screenRecordingGranted : accessibilityGranted;
    }
    bool operator==(const AppPermissionSnapshot &) const = default;
};

/// What the program may do on this desktop. Nothing is remembered: the answers can change while it runs.
class PermissionService {
public:
    /// The real state, whatever the debug switch says.
    [[nodiscard]] AppPermissionSnapshot snapshot() const;
    /// What captures go by: also true when the debug switch bypasses the check.
    [[nodiscard]] bool hasScreenRecordingAccess() const;
    /// Whether the permission is there afterwards.
    bool requestAccess(AppPermission permission);
    /// The desktop's settings, where the user can change it.
    void openPrivacySettings(AppPermission permission);

private:
    [[nodiscard]] bool hasActualScreenRecordingAccess() const;
};

}
