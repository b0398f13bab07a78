/*
 * Loads the skills of cards and answers which one a side has chosen. Each skill becomes a
 * component on its own object in the scene of templates, and the lists hold pointers to them.
 * Choices are stored as static ids: for the player outside a match they are in the user's record,
 * and otherwise in the match's cards. Selecting and deselecting edit the record and then raise
 * onPerkSelected.
 */
#include "game/battle/units/databases/LevelPerk_DB.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/units/databases/Database.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/time/Seasons.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/SkillFields.h"

#include <algorithm>
#include <set>

namespace TDCore {

engine::Event<int, const LevelPerk*> LevelPerk_DB::onPerkSelected;

namespace {

/// Creates a skill from its record, or a plain `LevelPerk` if its class doesn't exist yet, so that it can be shown.
const LevelPerk* MakePerk(engine::Fields& f) {
    std::string kind;
    f("perk", kind);
    const engine::ComponentType* type = engine::ComponentType::Find(kind);
    if (type == nullptr) {
        engine::Log::Warning("Unknown card skill: {}", kind);
        type = &engine::ComponentType::Of<LevelPerk>();
    }
    // The object carries the name from the record even if the component is a plain LevelPerk, so
    // the missing class can still be recognised.
    engine::SceneObject* object = engine::ObjectFactory::New(kind, TemplateScene(), nullptr);
    auto* perk = dynamic_cast<LevelPerk*>(engine::ObjectFactory::Add(*object, *type));
    // An unknown class is tolerated above, but a known component of another kind ends the loading
    // of the database.
    if (perk == nullptr) throw std::runtime_error(kind + " isn't a card skill");
    perk->Describe(f);
    return perk;
}

struct Content {
    struct Entry {
        const LevelPerk* perk = nullptr;
        void Describe(engine::Fields& f) { perk = MakePerk(f); }
    };
    // The second list points to the same skills as the first, in the order of the file's list of
    // ids.
    std::vector<const LevelPerk*> all, obtainable;

    void Describe(engine::Fields& f) {
        std::vector<Entry> entries;
        std::vector<int> obtainableIds;
        f("lvlPerkList", entries)("availablePerkList", obtainableIds);
        // The full list must be complete before the ids are looked up in it. Ids without a skill
        // are skipped, and for a repeated id the first skill is taken.
        for (const Entry& entry : entries) all.push_back(entry.perk);
        for (const int id : obtainableIds)
            if (const auto found = std::ranges::find(all, id, &LevelPerk::prefabID); found != all.end())
                obtainable.push_back(*found);
    }
};

const Content& Loaded() {
    static Content content;
    // An empty list counts as not loaded, so the text is requested again on the next call until
    // there are skills.
    if (!content.all.empty()) return content;
    if (const auto text = AssetManager::LoadLevelPerkDB()) engine::FromJson(*text, content);
    return content;
}

/// Returns the ids of the skills that the player has chosen, or nullptr without a player's record.
std::vector<int>* Choices() {
    // Points into the record itself, so changes through it take effect there at once.
    return UserData::Instance() ? &UserData::Instance()->userDataInfo.skills.selectedPerksNew : nullptr;
}

/// Returns the choice for a card, or the end of the list.
std::vector<int>::iterator FindChoice(std::vector<int>& choices, int infoStaticId) {
    // The record holds only skill ids, so the card is found through the skill. Because
    // GetByStaticPerkId searches just the obtainable skills, a choice that isn't obtainable is
    // treated as no choice here.
    return std::ranges::find_if(choices, [&](int id) {
        const LevelPerk* perk = LevelPerk_DB::GetByStaticPerkId(id);
        return perk != nullptr && perk->towerStaticId == infoStaticId;
    });
}

} // namespace

const std::vector<const LevelPerk*>& LevelPerk_DB::GetList(bool activeOnly) {
    return activeOnly ? Loaded().obtainable : Loaded().all;
}

std::vector<const LevelPerk*> LevelPerk_DB::GetListForTower(int infoStaticId, bool ignoreObtainable) {
    std::vector<const LevelPerk*> perks;
    const int season = Seasons::Current();
    // The flag is inverted: ignoring obtainability means asking for the full list. The season is
    // checked in both cases.
    for (const LevelPerk* perk : GetList(!ignoreObtainable))
        if (perk->towerStaticId == infoStaticId && perk->unlockSeason <= season) perks.push_back(perk);
    return perks;
}

const LevelPerk* LevelPerk_DB::GetPrefab(int prefabID) {
    const auto found = std::ranges::find(Loaded().all, prefabID, &LevelPerk::prefabID);
    return found != Loaded().all.end() ? *found : nullptr;
}

const LevelPerk* LevelPerk_DB::GetByStaticPerkId(int id) {
    const auto& perks = Loaded().obtainable;
    // Searches backwards, so of two skills with the same id the later one wins. The id -1 stands
    // for no skill and gives nullptr even if a record uses it.
    const auto found =
        std::find_if(perks.rbegin(), perks.rend(), [&](const LevelPerk* perk) { return perk->StaticPerkId == id; });
    return id != -1 && found != perks.rend() ? *found : nullptr;
}

const LevelPerk* LevelPerk_DB::GetSelectedPerk(int infoStaticId, bool isPlayer) {
    // The opponent's choices are known only from the match, so that side takes this branch even
    // without a GameControl.
    if (!isPlayer || GameControl::Instance()) {
        const MatchCard* card = GameController::match.Side(isPlayer).FindCard(infoStaticId);
        const LevelPerk* perk = card != nullptr && card->skill != -1 ? GetByStaticPerkId(card->skill) : nullptr;
        // A skill that belongs to another card is ignored, so callers can rely on the result
        // fitting the card they asked about.
        return perk != nullptr && perk->towerStaticId == infoStaticId ? perk : nullptr;
    }
    std::vector<int>* choices = Choices();
    if (choices == nullptr) return nullptr;
    // Remove choices of unknown skills, unless the database couldn't be read: then all skills are unknown.
    const auto& all = Loaded().all;
    if (!all.empty())
        std::erase_if(*choices,
                      [&](int id) { return std::ranges::find(all, id, &LevelPerk::StaticPerkId) == all.end(); });
    const auto choice = FindChoice(*choices, infoStaticId);
    // FindChoice has already resolved this id to a skill, so the result isn't nullptr.
    if (choice != choices->end()) return GetByStaticPerkId(*choice);
    static std::set<int> told; // log it once: the menu's screens ask often
    if (told.insert(infoStaticId).second)
        engine::Log::Info("Returning null for the selected perk for {} because none is currently selected according to "
                          "UserData.",
                          infoStaticId);
    return nullptr;
}

void LevelPerk_DB::SelectPerk(const LevelPerk& perk) {
    std::vector<int>* choices = Choices();
    if (choices == nullptr) return;
    const auto choice = FindChoice(*choices, perk.towerStaticId);
    // Overwriting the old choice keeps one entry per card. If card 7 has skill 12 and skill 15 is
    // selected, 12 becomes 15 in place.
    if (choice != choices->end()) *choice = perk.StaticPerkId;
    else choices->push_back(perk.StaticPerkId);
    onPerkSelected(perk.towerStaticId, &perk);
}

void LevelPerk_DB::DeselectPerk(int infoStaticId) {
    std::vector<int>* choices = Choices();
    if (choices == nullptr) return;
    const auto choice = FindChoice(*choices, infoStaticId);
    // Without a choice nothing changes, so listeners aren't told either.
    if (choice == choices->end()) return;
    choices->erase(choice);
    onPerkSelected(infoStaticId, nullptr);
}

} // namespace TDCore
