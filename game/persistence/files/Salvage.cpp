/*
 * Repairs JSON that is intact as a whole but has values of the wrong kind. Each failed path gets
 * the previous copy's value, or null if there is none, and is then noted in `lost`. `Salvage`
 * reads the result again and may add to `lost`, so notify only after that.
 */
#include "game/persistence/files/Salvage.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/files/SaveProblems.h"

#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

std::string WrongValues::ReplaceFromCopy(FileType file, const std::string& json) {
    Json tree = Json::parse(json);
    // Without a usable copy this is JSON null, and no path is found in it.
    const Json copy = Json::parse(FileLoad::LoadPreviousCopy(file).value_or("null"));
    for (const std::string& path : all) {
        try {
            // "playerDynamic/3/level" becomes "/playerDynamic/3/level", while the empty path
            // stands for the whole document.
            const Json::json_pointer place(path.empty() ? path : "/" + path);
            const bool isInCopy = copy.contains(place) && !copy.at(place).is_null();
            tree.at(place) = isInCopy ? copy.at(place) : Json();
            if (!isInCopy) lost.push_back(path);
        } catch (const Json::exception&) { // not found if a key has a slash; `Salvage` leaves the value out
        }
    }
    return tree.dump();
}

void WrongValues::KeepFileAndNotify(FileType file) const {
    const auto aside = engine::CopyAside(FileTypes::Path(file));
    FirebaseLog::Warn(fmt::format("{} has values that can't be read: {}. It is kept as {}.", FileTypes::FileName(file),
                                  fmt::join(all, ", "), aside.filename().string()));
    SaveProblems::Report(lost.empty() ? SaveProblem::Kind::Restored : SaveProblem::Kind::Lost,
                         FileTypes::FileName(file));
}
