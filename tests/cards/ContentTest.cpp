// Checks that the card content is complete and fits together.

#include "engine/assets/Assets.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <ranges>
#include <set>

using engine::Assets;
using nlohmann::json;

namespace {

json Read(const std::string& path, const std::string& list) { return json::parse(Assets::Read(path)).at(list); }
bool HasPicture(const std::string& name) { return Assets::Has("resources/" + name + ".svg"); }

std::set<int> Ids(const json& records, const std::string& what) {
    std::set<int> ids;
    for (const json& record : records)
        EXPECT_TRUE(ids.insert(record.at("prefabID").get<int>()).second)
            << what << ": an id is used twice: " << record.at("prefabID");
    return ids;
}
std::set<std::string> Names(const json& records) {
    std::set<std::string> names;
    for (const json& record : records) names.insert(record.at("name").get<std::string>());
    return names;
}
void ExpectKnown(const json& record, const std::string& list, const std::set<int>& known, const std::string& who) {
    for (const int id : record.value(list, std::vector<int>()))
        EXPECT_TRUE(known.contains(id)) << who << ": " << list << " names " << id;
}

} // namespace

TEST(CardContent, CardsHaveNumbersPicturesAndTowers) {
    const json players = Read("bundles/data/players.json", "playerStatic");
    const json upgrades = Read("bundles/data/inventoryUpgrade.json", "upgrade");
    std::set<int> withTower;
    for (const json& tower : Read("resources/DB/TowerDB.json", "towerList"))
        withTower.insert(tower.at("PlayerInfoStaticId").get<int>());

    std::map<std::string, std::size_t> levels;
    for (const json& row : upgrades) {
        const auto required = row.at("required").get<std::vector<int>>();
        EXPECT_TRUE(std::is_sorted(required.begin(), required.end()))
            << row.at("rarity") << ": the required copies don't increase";
        EXPECT_EQ(required.size(), row.at("currency").size()) << row.at("rarity");
        EXPECT_EQ(required.size(), row.at("experience").size()) << row.at("rarity");
        levels[row.at("rarity")] = required.size();
    }
    EXPECT_EQ(levels.size(), 4u);

    int starters = 0;
    std::set<std::string> inFirstArena;
    for (std::size_t id = 0; id < players.size(); ++id) {
        const json& card = players[id];
        SCOPED_TRACE(card.at("name").get<std::string>());
        EXPECT_EQ(card.at("id"), id);
        EXPECT_TRUE(withTower.contains(static_cast<int>(id)));
        for (const auto& [field, values] : card.items()) {
            if (!values.is_array()) continue;
            const std::size_t wanted = field.ends_with("Mod1")   ? 7
                                       : field.ends_with("Mod2") ? 5
                                                                 : levels[card.at("rarity")];
            EXPECT_EQ(values.size(), wanted) << field;
        }
        for (const json& value : card.at("stat9Mod1")) EXPECT_GT(value, 0) << "the interval is divided by it";
        EXPECT_TRUE(HasPicture("Sprites/Players/Tower_" + std::to_string(id)));
        EXPECT_TRUE(HasPicture("Sprites/Icons/Tower_" + std::to_string(id) + "_Icon"));
        starters += card.at("starter").get<bool>();
        if (card.at("arena") == 0) inFirstArena.insert(card.at("rarity").get<std::string>());
    }
    EXPECT_GE(starters, 5);
    EXPECT_EQ(inFirstArena.size(), 4u) << "new players can't draw every rarity";

    const std::size_t top = std::ranges::max(levels | std::views::values);
    for (const json& skill : Read("bundles/databases/LevelPerkDB.json", "lvlPerkList")) {
        SCOPED_TRACE(skill.at("perkName").get<std::string>());
        const std::size_t unlockLevel = skill.at("unlockLevel"),
                          ofCard = levels[players.at(skill.at("towerStaticId").get<int>()).at("rarity")];
        EXPECT_TRUE(HasPicture(skill.at("perkIcon")));
        EXPECT_GT(unlockLevel, top - ofCard + 1) << "new cards already have it";
        EXPECT_LE(unlockLevel, top) << "no card reaches this level";
    }

    const json pool = Read("bundles/data/cardPools.json", "pools").at(0);
    EXPECT_EQ(pool.at("name"), "BasicCardPool");
    std::set<int> drawn;
    for (const json& item : pool.at("cards"))
        if (item.at("weight") > 0) drawn.insert(item.at("infoStaticId").get<int>());
    EXPECT_EQ(drawn.size(), players.size()) << "BasicCardPool lacks cards";
}

TEST(CardContent, TextsExistInEveryLanguage) {
    std::vector<std::string> tags;
    for (const json& card : Read("bundles/data/players.json", "playerStatic"))
        for (const char* part : {"Name", "Desc1", "Desc2", "Desc3"})
            tags.push_back("PIS" + card.at("id").dump() + part);
    for (const json& perk : Read("bundles/databases/LevelPerkDB.json", "lvlPerkList"))
        for (const char* part : {"Name", "Desc"})
            tags.push_back("txtLevelPerk" + perk.at("StaticPerkId").dump() + part);

    for (const std::string language : {"EN", "DE", "HI", "ZH"}) {
        pugi::xml_document document;
        ASSERT_TRUE(document.load_string(Assets::Read("bundles/localization/PIS-" + language + ".xml").c_str()))
            << language;
        std::set<std::string> there;
        for (const pugi::xml_node text : document.first_child())
            if (*text.attribute("text").value() != 0) there.insert(text.attribute("name").value());
        for (const std::string& tag : tags) EXPECT_TRUE(there.contains(tag)) << language << " lacks " << tag;
    }
}

TEST(CardContent, CombatDatabasesAreConsistent) {
    const json towers = Read("resources/DB/TowerDB.json", "towerList"),
               creeps = Read("resources/DB/CreepDB.json", "creepList");
    const json effects = Read("resources/DB/EffectDB.json", "effectList");
    const std::set<int> effectIds = Ids(effects, "effects"),
                        perkIds = Ids(Read("resources/DB/PerkDB.json", "perkList"), "perks");
    const std::set<int> abilityIds = Ids(Read("resources/DB/AbilityDB.json", "abilityList"), "abilities");
    const json shots = Read("resources/DB/ShootObjects.json", "shootObjects"),
               traps = Read("resources/DB/TrapObjects.json", "trapObjects");
    const std::set<std::string> shotNames = Names(shots), trapNames = Names(traps), effectNames = Names(effects);
    Ids(towers, "towers");
    Ids(creeps, "creeps");

    // Effects and abilities that the code refers to.
    const auto expectEffects = [&](int first, int last) {
        for (int id = first; id <= last; ++id) EXPECT_TRUE(effectIds.contains(id)) << "effect " << id;
    };
    for (const auto& [first, last] : {std::pair(69, 69), {104, 106}, {108, 110}, {113, 129}, {146, 148}, {150, 165}})
        expectEffects(first, last);
    for (const int id : {19, 20}) EXPECT_TRUE(abilityIds.contains(id)) << "ability " << id;
    for (const char* name : {"Tide Slow", "Tide Speed", "Tide Slow Effect", "Tide Speed Effect", "Wolf Bite Visual",
                             "Wolf Bite Demote", "Wolf Boost Visual", "Wolf Boost Promote", "CatapultTowerStun",
                             "CatapultCreepStun", "Transform", "Nuke Support", "InspirePromote", "InspireDemote"})
        EXPECT_TRUE(effectNames.contains(name)) << name;

    for (const json& list : {towers, creeps})
        for (const json& unit : list) {
            const std::string who = unit.at("unitName");
            for (const char* field : {"shootObject", "critShootObject", "uniqueShootObject", "shootEffectObj"})
                EXPECT_TRUE(!unit.contains(field) || shotNames.contains(unit[field])) << who << ": " << field;
            EXPECT_TRUE(!unit.contains("trapObject") || trapNames.contains(unit["trapObject"])) << who;
            for (const auto& [field, value] : unit.items())
                if (field.find("PerkIdsLevel") != std::string::npos) ExpectKnown(unit, field, perkIds, who);
            for (const json& stats : unit.at("statsList")) {
                for (const char* field :
                     {"effectOnHitIDList", "supportEffectIDList", "switchOnHitIDList", "timeTriggeredEffect"})
                    ExpectKnown(stats, field, effectIds, who);
                for (const char* field : {"switchAbilityIDList", "specialAbilityIDList"})
                    ExpectKnown(stats, field, abilityIds, who);
            }
        }
    for (const json& list : {effects, creeps, Read("resources/DB/RscDB.json", "rscList")})
        for (const json& record : list) EXPECT_TRUE(HasPicture(record.at("icon"))) << record.at("icon");
    for (const json& list : {shots, traps})
        for (const json& record : list) {
            const std::string picture = record.at("visControl").value("projSprite", "");
            EXPECT_TRUE(picture.empty() || HasPicture(picture)) << record.at("name") << ": " << picture;
        }
}

TEST(CardContent, PicturesUseOnlySupportedElements) {
    int pictures = 0;
    for (const std::string& path : Assets::List("resources/")) {
        if (!path.ends_with(".svg")) continue;
        ++pictures;
        const std::string text = Assets::Read(path);
        for (const char* word : {"<text", "<filter", "<mask", "<clipPath", "<use", "<style", "class="})
            EXPECT_EQ(text.find(word), std::string::npos) << path << ": " << word;
    }
    EXPECT_GT(pictures, 200);
}
