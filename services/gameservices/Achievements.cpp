/*
 * Keeps the progress of achievements in a JSON file that maps ids to percentages. `Load` and
 * `Report` both begin with `Read`, which throws if nobody is signed in, and they run inside
 * `Reply`, which takes the callback. `Report` rewrites the whole file each time.
 */
#include "services/gameservices/Achievements.h"

#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "services/gameservices/GameServices.h"

#include <nlohmann/json.hpp>

namespace services {

static std::filesystem::path AchievementsFile() { return engine::Folders::Data() / "gameservices/achievements.json"; }

Achievements& Achievements::Instance() {
    static Achievements achievements;
    return achievements;
}

bool Achievements::IsSignedIn() const { return standsInForAccount || GameServices::Instance().LocalPlayer(); }

// A missing or damaged file counts as no progress, but an unreadable one throws. Otherwise
// `Report` would replace progress that still exists with a single entry.
Achievements::Progress Achievements::Read() const {
    if (!IsSignedIn()) throw std::runtime_error("Nobody is signed in");
    const engine::FileContent file = engine::ReadFile(AchievementsFile());
    if (file.status == engine::FileContent::Status::Unreadable) throw std::runtime_error(file.error);
    try {
        if (file) return nlohmann::json::parse(file.bytes).get<Progress>();
    } catch (const nlohmann::json::exception&) { // no progress is lost: the game reports its counters again
        // Keeps the damaged file for inspection and clears its place for the next `Report`.
        engine::MoveAside(AchievementsFile());
    }
    return {};
}

void Achievements::Load(Callback<Progress> done) {
    Reply<Progress>(std::move(done), [this] { return Read(); });
}

void Achievements::Report(const std::string& id, double percent, Callback<Nothing> done) {
    Reply<Nothing>(std::move(done), [this, id, percent] {
        Progress progress = Read();
        // A new id starts at 0. With 40 stored, a report of 30 leaves 40, and one of 150 stores
        // 100.
        progress[id] = std::max(progress[id], std::min(percent, 100.0));
        engine::WriteFile(AchievementsFile(), nlohmann::json(progress).dump());
        return Nothing();
    });
}

void Achievements::ShowScreen() {
    Load([this](const Answer<Progress>& progress) {
        if (progress) onScreenRequested(*progress.value);
        else engine::Log::Warning("Can't show the achievements: {}", progress.error);
    });
}

} // namespace services
