/*
 * Connects the fields of the settings to their published names, for reading as well as writing.
 * `RemoteSettings` takes its list from RemoteSettings.inc, which the header also uses to declare
 * the fields, so both stay in step.
 */
#include "game/core/settings/RemoteSettings.h"

#include "engine/core/Fields.h"

#include <algorithm>

void ExperimentMapping::Describe(engine::Fields& f) {
    f("experiment", experiment)("description", description)("stringname", stringname)("onlyNewUsers", onlyNewUsers);
}

void RemoteConfigPopup::Describe(engine::Fields& f) { f("isActive", isActive)("title", title)("text", text); }

void ANRDetectorConfig::Describe(engine::Fields& f) {
    f("anrCountUntilAdBlock", anrCountUntilAdBlock)("anrThresholdMs", anrThresholdMs);
    f("closeAppBeforeGoogleANR", closeAppBeforeGoogleANR);
}

/// Limits a value to this range. NaN becomes `least`.
template <class T> static T Within(T value, T least, T most) { return value >= least ? std::min(value, most) : least; }

void RemoteSettings::Describe(engine::Fields& f) {
#define SETTING(Type, name, published, ...) f(published, name);
// Limits the field right after the visit. With the limits 0 and 10, a published 25 becomes 10 and
// -3 becomes 0.
#define BOUNDED(Type, name, published, byDefault, least, most)                                                         \
    f(published, name);                                                                                                \
    name = Within<Type>(name, least, most);
#include "game/core/settings/RemoteSettings.inc"
#undef SETTING
#undef BOUNDED
}
