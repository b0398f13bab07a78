/*
 * Stores the state of the reminders as files in one folder: the player's answer, the schedule, the
 * deliveries and the icon. `NoticeCourier` reads the answer first, then compares the schedule with
 * the deliveries, and records there what it shows. Both lists go through `ReadNoticeList`, and the
 * `Describe` methods name their fields.
 */
#include "services/notifications/NoticeFiles.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Files.h"

namespace services {
namespace {

constexpr const char* answerFileName = "notices-allowed";
constexpr const char* scheduleFileName = "notices.json";
constexpr const char* deliveredFileName = "notices-delivered.json";

// Returns an empty list if there is no file or its content is invalid, so callers can't tell these
// cases from an empty list.
template <class T> std::vector<T> ReadNoticeList(const std::filesystem::path& path) {
    const engine::FileContent file = engine::ReadFile(path);
    if (!file) return {};
    try {
        return engine::FromJson<std::vector<T>>(file.bytes);
    } catch (const std::exception& error) {
        engine::Log::Warning("Can't read {}, so its content is ignored: {}", path.filename().string(), error.what());
        // Once moved, the file causes no further warning, and the next write doesn't destroy it.
        engine::MoveAside(path);
        return {};
    }
}

} // namespace

void Notice::Describe(engine::Fields& f) {
    f("id", id)("type", type)("title", title)("body", body)("channel", channel)("deliveryUtcTicks", deliveryUtcTicks);
}

// The id and the time are written before the notice is shown, and `desktopId` follows in a second
// write if the desktop returned one.
void NoticeFiles::Delivery::Describe(engine::Fields& f) {
    f("id", id)("deliveryUtcTicks", deliveryUtcTicks)("desktopId", desktopId);
}

// No value means that no answer is stored, which differs from a refusal. Anything but "yes" counts
// as a refusal.
std::optional<bool> NoticeFiles::ReadAnswer() const {
    const engine::FileContent file = engine::ReadFile(folder / answerFileName);
    if (!file) return std::nullopt;
    // `WriteAnswer` ends the word with a line break, which has to go before the comparison.
    return engine::text::Trim(file.bytes) == "yes";
}

void NoticeFiles::WriteAnswer(bool allowed) const {
    engine::WriteFile(folder / answerFileName, allowed ? "yes\n" : "no\n");
}

std::vector<Notice> NoticeFiles::ReadScheduled() const { return ReadNoticeList<Notice>(folder / scheduleFileName); }

void NoticeFiles::WriteScheduled(const std::vector<Notice>& notices) const {
    engine::WriteFile(folder / scheduleFileName, engine::ToJson(notices));
}

std::vector<NoticeFiles::Delivery> NoticeFiles::ReadDelivered() const {
    return ReadNoticeList<Delivery>(folder / deliveredFileName);
}

void NoticeFiles::WriteDelivered(const std::vector<Delivery>& deliveries) const {
    engine::WriteFile(folder / deliveredFileName, engine::ToJson(deliveries));
}

std::filesystem::path NoticeFiles::IconFile() const { return folder / "notices-icon.svg"; }

void NoticeFiles::WriteIcon(std::string_view svg) const {
    // Compares first, so an unchanged icon isn't written again.
    if (engine::ReadFile(IconFile()).bytes != svg) engine::WriteFile(IconFile(), svg);
}

} // namespace services
