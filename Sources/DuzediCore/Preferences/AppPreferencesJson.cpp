#include "Preferences/AppPreferencesJson.h"

namespace duzedi {

bool readJson(JsonReader &reader, const QJsonValue &json, AppPreferences &preferences)
{
    // Older data has one period for all captures: it holds for each kind that has none of its own.
    const QJsonObject object = json.toObject();
    if (!readJsonField(reader, object, optional("captureRetentionPeriod", &AppPreferences::captureRetentionPeriod),
                       preferences))
        return false;
    for (const auto period : {&AppPreferences::screenshotRetentionPeriod, &AppPreferences::longshotRetentionPeriod,
                              &AppPreferences::gifRetentionPeriod, &AppPreferences::videoRetentionPeriod})
        preferences.*period = preferences.captureRetentionPeriod;
    return readJsonFields(reader, json, preferences);
}

}
