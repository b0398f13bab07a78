#pragma once

#include "engine/core/Event.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Layout.h"
#include "game/core/bundles/BundleType.h"

#include <memory>
#include <optional>
#include <string>

class ContentBundle;

/// Loads assets from the content bundles. Most catalogs have a function here that returns their text, or nothing if the
/// catalog is missing:
///
///     if (const auto text = AssetManager::LoadPlayerData()) ...
///
/// The bundles that contain the catalogs are loaded during start-up (`BundleLoader`). A catalog that the game can't run
/// without also has a copy in the program, which is used while its bundle is missing.
class AssetManager {
public:
    using Text = std::optional<std::string>;

    // ------------------------------------------------ bundles

    /// Returns whether the bundles that start-up waits for are loaded, or the game continues without the missing ones.
    static bool AssetBundlesReady() { return ready; }
    /// Returns the version of the content, or "Undefined" before the bundles are ready.
    static std::string BundleVersion();
    /// Returns the loaded bundle with exactly this name, or nullptr.
    static std::shared_ptr<const ContentBundle> GetAssetBundle(const std::string& name);
    static bool HasLoadedBundle(const std::string& name, bool onlyOnDemand = false);
    /// Set when a required catalog is missing. No save may be written then.
    inline static bool BlockAllSaves = false;

    // ------------------------------------------------ events

    static engine::Event<> onP1BundlesLoaded;    ///< Raised when loading the first-priority bundles has ended.
    static engine::Event<> onAssetBundlesLoaded; ///< Raised when loading all start-up bundles has ended.
    static engine::Event<BundleType> onP2BundleLoaded;
    static engine::Event<const std::string&> onBundleLoadedByName;
    static engine::Event<BundleType> onOnDemandBundleLoaded;

    // ------------------------------------------------ any asset

    static Text LoadTextAsset(BundleType bundle, const std::string& asset);
    /// Returns an empty picture if there is no such asset.
    static engine::Picture LoadSprite(BundleType bundle, const std::string& asset);
    /// Returns an empty name if there is no such asset.
    static engine::TemplateName LoadTemplate(BundleType bundle, const std::string& asset);
    /// Returns a picture that comes with the program, by its resource path.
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
    static Text LoadIapData(); ///< The game can run without this catalog, but the program has a copy.
    /// Returns the program's own copy of a catalog, if it has one.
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
    /// If the version is below 0, returns the regular waves.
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
    /// Returns the bots' decks for a type of event or, with `uniqueId`, for the event whose picture has this number.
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

    /// Loads a bundle that came with the program, without reading the list of bundles. For benchmarks and tests.
    static std::shared_ptr<const ContentBundle> LoadAssetBundle(const std::string& name);
    static void UnloadAssetBundle(const std::string& name);

private:
    friend class BundleLoader;
    static Text LoadData(const std::string& asset) { return LoadTextAsset(BundleType::Data, asset); }
    static Text LoadRequired(const std::string& asset);
    /// Appends the number to the name, unless it is below 0.
    static std::string Numbered(const std::string& name, int number);
    static void HandleCriticalAssetFailure(const std::string& asset);

    inline static bool ready = false;
    inline static std::string version;
};
