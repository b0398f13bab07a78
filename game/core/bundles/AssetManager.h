#pragma once

#include "engine/core/Event.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Layout.h"
#include "game/core/bundles/BundleType.h"

#include <memory>
#include <optional>
#include <string>

class ContentBundle;

/// Where all content comes from: each catalog has a loader here that answers its text, or none:
///
///     if (const auto text = AssetManager::LoadPlayerData()) ...
///
/// The bundles that hold the catalogs are loaded while the game starts (`BundleLoader`). A catalog without which no
/// game runs has a copy in the program, for the time before its bundle is there.
class AssetManager {
public:
    using Text = std::optional<std::string>;

    // ------------------------------------------------ what is there

    /// The bundles that the game waits for are loaded, or it has to go on without them.
    static bool AssetBundlesReady() { return ready; }
    /// The version of the content. "Undefined" before the bundles are ready.
    static std::string BundleVersion();
    /// The loaded bundle of exactly that name, or none.
    static std::shared_ptr<const ContentBundle> GetAssetBundle(const std::string& name);
    static bool HasLoadedBundle(const std::string& name, bool onlyOnDemand = false);
    /// Set when a catalog is missing without which defaults would be written over progress: no save may be written.
    inline static bool BlockAllSaves = false;

    // ------------------------------------------------ events

    static engine::Event<> onP1BundlesLoaded;    ///< The bundles of the first priority are there.
    static engine::Event<> onAssetBundlesLoaded; ///< All that load at the start are there.
    static engine::Event<BundleType> onP2BundleLoaded;
    static engine::Event<const std::string&> onBundleLoadedByName;
    static engine::Event<BundleType> onOnDemandBundleLoaded;

    // ------------------------------------------------ any asset

    static Text LoadTextAsset(BundleType bundle, const std::string& asset);
    /// An empty picture when there is none.
    static engine::Picture LoadSprite(BundleType bundle, const std::string& asset);
    /// An empty name when there is none.
    static engine::TemplateName LoadTemplate(BundleType bundle, const std::string& asset);
    /// A picture that the program carries itself, by its resource path.
    static engine::Picture GetSprite(const std::string& path);

    // ------------------------------------------------ catalogs

    static Text LoadPlayerData() { return LoadRequired("players"); }
    static Text LoadInventoryData() { return LoadRequired("inventory"); }
    static Text LoadInventoryUpgradeData() { return LoadRequired("inventoryUpgrade"); }
    static Text LoadChestData() { return LoadRequired("chestsNew"); }
    static Text LoadArenaData() { return LoadRequired("arena"); }
    static Text LoadQuestData() { return LoadRequired("quests"); }
    static Text LoadQuestManagerData() { return LoadRequired("questManager"); }
    static Text LoadDailyDealData() { return LoadRequired("dailyDeals"); }
    static Text LoadTrophyRewardData() { return LoadRequired("trophyRewards"); }
    static Text LoadCurrencyXcData() { return LoadRequired("currencyExchange"); }
    static Text LoadIapData(); ///< Has a copy in the program, but the game runs without it.
    /// The program's own copy of one of these, for when the published one is of no use.
    static Text BuiltInCopy(const std::string& asset);

    static Text LoadDailyDealLowCoinData() { return LoadData("dailyDealsLow"); }
    static Text LoadExpData() { return LoadData("experience"); }
    static Text LoadExpMods() { return LoadData("expMods"); }
    static Text LoadSaleData() { return LoadData("sales"); }
    static Text LoadTrophyMatchmakingData() { return LoadData("trophyMatchmaking"); }
    static Text LoadTrophyMatchmakingLoadout() { return LoadData("trophyMatchmaking_Loadout"); }
    static Text LoadTrophyMatchmakingLoadoutCoop() { return LoadData("trophyMatchmaking_Loadout_Coop"); }
    static Text LoadTrophyMatchmakingCardLevel() { return LoadData("trophyMatchmaking_CardLevel"); }
    static Text LoadDailyCheckInData() { return LoadData("DailyCheckInRewards"); }
    static Text LoadPVPBossInfo() { return LoadData("PVPBossInfo"); }
    static Text LoadMenuCanvasContent() { return LoadData("MenuCanvasContent"); }
    static Text LoadRarityData() { return LoadData("Rarity"); }
    static Text LoadRecommendedDeckData() { return LoadData("RecommendedDeckData"); }
    /// A version below 0 is the ordinary one.
    static Text LoadCoopWaveData(int version = -1) { return LoadData(Numbered("CoopWaveData", version)); }
    static Text LoadPVPWaveData(int version = -1) { return LoadData(Numbered("PVPWaveData", version)); }
    static Text LoadPVPStreaks() { return LoadData("PVP_Streaks"); }
    static Text LoadChurnData() { return LoadData("ChurnData"); }
    static Text LoadPoolData() { return LoadData("cardPools"); }
    static Text LoadCinemaData() { return LoadData("adCinema"); }
    static Text LoadSeasonData() { return LoadData("seasonData"); }
    static Text LoadIAPJsonData() { return LoadData("AdditionalIAPItems"); }

    static Text LoadSpecialEventsData() { return LoadTextAsset(BundleType::SpecialEvent, "SpecialEventsData"); }
    static Text LoadSpecialEventRewardsData() { return LoadTextAsset(BundleType::SpecialEvent, "SpecialEventRewards"); }
    static Text LoadDraftBossInfo() { return LoadTextAsset(BundleType::SpecialEvent, "DraftBossInfo"); }
    static Text LoadDraftEventPairs() { return LoadTextAsset(BundleType::SpecialEvent, "DraftingEventPairs"); }
    static Text LoadMergeBonusData() { return LoadTextAsset(BundleType::SpecialEvent, "MergeBonusEventData"); }
    static Text LoadTrapMatchData() { return LoadTextAsset(BundleType::SpecialEvent, "TrapMatchEventData"); }
    static Text LoadMoveTowersData() { return LoadTextAsset(BundleType::SpecialEvent, "MoveTowersEventData"); }
    static Text LoadLiveOpsTemplateCatalog() {
        return LoadTextAsset(BundleType::SpecialEvent, "LiveOpsTemplateCatalog");
    }
    /// The opponents' decks of a kind of event; with a unique id, those of one event alone.
    static Text LoadSpecialEventLoadout(int eventId, int uniqueId = -1);

    static Text LoadEventCreepData() { return LoadTextAsset(BundleType::PointEvent, "EventCreepData"); }
    static Text LoadPointEventData() { return LoadTextAsset(BundleType::PointEvent, "PointEventData"); }
    static Text LoadPointEventRewards(int eventId) {
        return LoadTextAsset(BundleType::PointEvent, "PointEventRewards_" + std::to_string(eventId));
    }
    static Text LoadBattlePassRewardData(int season) {
        return LoadTextAsset(BundleType::BattlePass, "BattlePass_" + std::to_string(season));
    }

    static Text LoadTutorialTextAsset(const std::string& name) { return LoadTextAsset(BundleType::Tutorial, name); }
    static Text LoadTutorialDB(const std::string& name) { return LoadTextAsset(BundleType::Tutorial, name); }
    static Text LoadTutorialDialogDB(const std::string& name) { return LoadTextAsset(BundleType::Tutorial, name); }
    static Text LoadTutorialList();

    static Text LoadEmoteDB() { return LoadTextAsset(BundleType::Databases, "EmoteDB"); }
    static Text LoadAvatarDB() { return LoadTextAsset(BundleType::Databases, "AvatarDB"); }
    static Text LoadUpdateNotesDB() { return LoadTextAsset(BundleType::Databases, "UpdateNotesDB"); }
    static Text LoadLevelPerkDB() { return LoadTextAsset(BundleType::Databases, "LevelPerkDB"); }

    static Text LoadCassetteDB() { return LoadTextAsset(BundleType::CassetteData, "CassetteDB"); }
    static Text LoadCassetteTape() { return LoadTextAsset(BundleType::CassetteData, "CassetteTapes"); }
    static Text LoadUserCassetteConfig() { return LoadTextAsset(BundleType::CassetteData, "userCassettesConfig"); }
    static Text LoadCustomPopupData() { return LoadTextAsset(BundleType::Popups, "CustomPopupData"); }
    static Text LoadLocalizationSettings() { return LoadTextAsset(BundleType::Localization, "LocalizationSettings"); }
    static Text LoadLocalizationXML(const std::string& name) { return LoadTextAsset(BundleType::Localization, name); }
    static Text LoadVisualTheme(int index) {
        return LoadTextAsset(BundleType::GameBoard, "EnvironmentTheme_" + std::to_string(index));
    }

    /// Loads a bundle that came with the program, without any catalog. For tools and tests that need one of them.
    static std::shared_ptr<const ContentBundle> LoadAssetBundle(const std::string& name);
    static void UnloadAssetBundle(const std::string& name);

private:
    friend class BundleLoader;
    static Text LoadData(const std::string& asset) { return LoadTextAsset(BundleType::Data, asset); }
    static Text LoadRequired(const std::string& asset);
    /// The name itself when the number is below 0.
    static std::string Numbered(const std::string& name, int number);
    static void HandleCriticalAssetFailure(const std::string& asset);

    inline static bool ready = false;
    inline static std::string version;
};
