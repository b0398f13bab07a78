/*
 * Keeps values in the device's prefs under a name built from the key and the current server,
 * except for one getter that uses the fixed suffix "local".
 */
#include "game/persistence/prefs/AccountPrefs.h"

#include "engine/platform/Prefs.h"
#include "services/cloud/CloudApp.h"

namespace AccountPrefs {

// The parentheses matter: key + ' ' on its own would move the pointer by 32 instead of joining
// text.
static std::string OnThisServer(const char* key) { return key + (' ' + services::CloudApp::ServerName()); }

bool Flag::Get() const { return engine::Prefs::GetInt(OnThisServer(key)) == 1; }
void Flag::Set(bool on) const { engine::Prefs::SetInt(OnThisServer(key), on ? 1 : 0); }
std::string Text::Get() const { return engine::Prefs::GetText(OnThisServer(key)); }
std::string Text::GetForLocalBackend() const { return engine::Prefs::GetText(key + std::string(" local")); }
void Text::Set(const std::string& text) const { engine::Prefs::SetText(OnThisServer(key), text); }
std::int64_t Number::Get() const { return engine::Prefs::GetInt(OnThisServer(key)); }
void Number::Set(std::int64_t number) const { engine::Prefs::SetInt(OnThisServer(key), number); }

} // namespace AccountPrefs
