#include "engine/scene/Layout.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/AbilityManager.h"
#include "game/battle/perks/Perk.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/perks/TDSave.h"
#include "game/battle/units/databases/Rsc_DB.h"
#include "tests/battle/cards/CardTrial.h"
#include "tests/battle/screens/VisibleMatch.h"

using namespace TDCore;
using EffType = decltype(Perk::effType);
using PerkType = Perk::PerkType;

namespace {

constexpr int geyser = 19, eruption = 20;

AbilityManager& Manager() { return *AbilityManager::Instance(); }

void Grant(PerkType type, bool multiplies, const std::function<void(Perk&)>& fill) {
    static std::deque<Perk> granted;
    Perk& perk = granted.emplace_back();
    perk.type = type;
    perk.effType = multiplies ? EffType::Multiplier : EffType::Modifier;
    fill(perk);
    PerkManager::Grant(perk, true);
}

TEST(Abilities, OverridingEffectReplacesOthers) {
    MatchDriver match;
    match.Start(MatchDriver::Duel());
    for (const bool overrides : {false, true})
        Grant(PerkType::ModifyAbility, false, [&](Perk& perk) {
            perk.abilityPIDList = {geyser};
            perk.effect.stats.effectOnHitIDList = {overrides ? 152 : 150};
            perk.effect.stats.overrideExistingEffect = overrides;
        });
    const EffectList& effects = Manager().Find(geyser)->GetEffectList(true);
    ASSERT_EQ(effects.size(), 1u);
    EXPECT_EQ(effects[0]->prefabID, 152);
}

TEST(Abilities, PerksChangeListPricesAndResource) {
    MatchDriver match;
    match.Start(MatchDriver::Duel());
    const auto resource = [] { return std::pair(Manager().rsc, Manager().rscCap); };
    Manager().rsc = 90;
    Grant(PerkType::AbilityRscCap, false, [](Perk& perk) { perk.gain = -30; });
    EXPECT_EQ(resource(), std::pair(70, 70));
    Manager().rsc = 40;
    Grant(PerkType::AbilityRscCap, true, [](Perk& perk) { perk.gain = 2.5f; });
    EXPECT_EQ(resource(), std::pair(110, 140));

    Grant(PerkType::AbilityRscRegen, true, [](Perk& perk) { perk.gain = 1; });
    match.game.Wait(2);
    EXPECT_EQ(Manager().rsc, 110) << "the resource should only grow while the player aims";
    Manager().pendingTgtAbilityIdx = 0;
    match.game.Wait(2.1);
    EXPECT_EQ(Manager().rsc, 118);

    Ability& ability = *Manager().Find(geyser);
    ability.cost = 10;
    ability.useLimit = 1;
    Grant(PerkType::ModifyAbility, false, [](Perk& perk) {
        perk.abilityPIDList = {geyser};
        perk.costMul = 2.5f;
        perk.gain = 2;
    });
    Manager().ActivateAbility(ability, {}, &match.Build(0, 0), nullptr, true);
    EXPECT_EQ(Manager().rsc, 106);
    EXPECT_EQ(ability.GetUseLimitText(true), "2/3");
    EXPECT_EQ(ability.GetCost(false), 10);

    const std::size_t count = Manager().abilityList.size();
    const int place = ability.instanceID;
    Grant(PerkType::NewAbility, false, [](Perk& perk) {
        perk.newAbilityPID = eruption;
        perk.replaceAbilityPID = geyser;
    });
    AbilityManager::AddAbility(-7, -1);
    EXPECT_EQ(Manager().abilityList.size(), count);
    EXPECT_EQ(Manager().abilityList.at(place).prefabID, eruption);
}

TEST(Abilities, HitAfterTheirDelay) {
    MatchDriver match;
    CardTrial t(match, 0, {});
    UnitCreep& creep = t.Dummy();
    Ability &late = *Manager().Find(geyser), &custom = *Manager().Find(eruption);
    late.effectDelay = 1;
    custom.effectType = Ability::EffectType::Custom;
    for (Ability* ability : {&late, &custom})
        Manager().ActivateAbility(*ability, creep.GetPos(), nullptr, nullptr, true);
    t.Play(0.9);
    EXPECT_EQ(creep.hp, CardTrial::tough);
    t.Play(0.2);
    EXPECT_EQ(t.DamageTaken(creep).size(), 1u);
}

TEST(Abilities, ButtonsAimFireAndExplainRefusals) {
    VisibleMatch match;
    GameDriver& game = match.game;
    EXPECT_FALSE(match.Shows("Abilities")) << "a duel has none";
    Manager().abilityList.resize(1);
    Ability& aimed = Manager().abilityList[0];
    aimed.requireTargetSelection = aimed.requireUnitAsTarget = true;
    aimed.targetType = Ability::TargetType::Friendly;
    aimed.effectType = Ability::EffectType::Custom;
    aimed.useLimit = 2;
    Manager().useRscManagerForCost = false;
    match.Build(0, 12);
    for (const char* layout : {"battle/panels/Abilities", "battle/panels/Tooltip"})
        engine::Instantiate(engine::Layout::Template(layout), &game.Find("Hud/Controls"));
    game.PlayFrames(2);
    const auto tap = [&](std::string_view button) {
        game.Tap(button);
        game.Wait(0.2);
    };

    tap("Button0");
    tap("Button0");
    match.TapNode(12);
    EXPECT_EQ(aimed.useCount, 0) << "the second press should cancel the ability";
    game.Wait(0.5);
    tap("Button0");
    match.TapNode(13);
    EXPECT_EQ(aimed.useCount, 0) << "no tower stands there";
    match.TapNode(12);
    game.PlayFrames();
    EXPECT_EQ(game.TextOf("Button0/Text"), "1/2");
    EXPECT_FALSE(match.Shows("Clear"));
    game.Drag(game.PositionOf("Button0"), match.PositionOfNode(12));
    tap("Button0");
    EXPECT_TRUE(match.ShowsText("Use limit exceeded"));

    AbilityManager::AddAbility(eruption, -1);
    Ability& atOnce = *Manager().Find(eruption);
    game.PlayFrames(2);
    tap("Button1");
    EXPECT_EQ(atOnce.useCount, 1);
    AbilityManager::GainRsc(-95);
    EXPECT_EQ(game.TextOf("AbilityRsc/Label"), "5/100");
    atOnce.cost = 6;
    tap("Button1");
    atOnce.currentCD = 1;
    tap("Button1");
    EXPECT_EQ(atOnce.useCount, 1);
    EXPECT_TRUE(match.ShowsText("Not enough hammers"));
    EXPECT_TRUE(match.ShowsText("on cooldown"));
}

TEST(CarryOver, SavesPerksAndTheirResource) {
    MatchDriver match;
    match.game.StartGame();
    match.Start(MatchDriver::Duel());
    EXPECT_TRUE(TDSave::LoadRsc().empty());
    PerkManager::Instance()->carryOver = RscManager::Instance()->carryOver = true;
    Grant(PerkType::NewTower, false, [](Perk& perk) { perk.prefabID = 4711; });
    PerkManager::GainRsc(7);
    for (int twice = 0; twice < 2; ++twice) PerkManager::CachedProgress();
    RscManager::CachedRsc();
    TDSave::SaveGeneralProgress();
    EXPECT_EQ(std::ranges::count(TDSave::LoadPerk(), 4711), 1);
    EXPECT_EQ(TDSave::LoadPerkRsc(), 7);
    EXPECT_EQ(TDSave::LoadRsc(), std::vector(Rsc_DB::GetCount(), -1))
        << "the game's own resources shouldn't be carried over";
}

} // namespace
