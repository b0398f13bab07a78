#include "game/shop/offers/DailyEmotes.h"

#include "game/core/NbGameManager.h"
#include "game/core/time/Calendar.h"
#include "game/core/utilities/NbRandom.h"
#include "game/cosmetics/CosmeticReports.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/economy/Price.h"
#include "game/economy/Rewards.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/shop/ShopFile.h"

namespace {

struct DailyEmotesData {
    std::int64_t startTime = 0;
    std::vector<int> currentEmotes;
    void Describe(engine::Fields& f) { f("startTime", startTime)("currentEmotes", currentEmotes); }
};

DailyEmotesData todaysEmotes;

std::vector<int> DrawEmotes() {
    std::vector<int> ids;
    for (const EmoteCosmetic& emote : CosmeticResources::EmoteDB())
        if (emote.showInDailyShop) ids.push_back(emote.id);
    if (std::ssize(ids) < DailyEmotes::emotesToShow) {
        engine::Log::Warning("Trying to populate Daily Emotes with more Emotes than exist in the EmoteDB");
        return {};
    }
    for (int last = static_cast<int>(ids.size()) - 1; last > 0; --last)
        std::swap(ids[last], ids[NbRandom::Next(last + 1)]);
    std::ranges::stable_partition(ids, std::not_fn(&DailyEmotes::IsOwned));
    ids.resize(DailyEmotes::emotesToShow);
    return ids;
}

} // namespace

void DailyEmotes::Load() {
    todaysEmotes = ShopFile::Load<DailyEmotesData>(FileType::EmoteDeals).value_or(DailyEmotesData());
    // The stored selection may be empty because there were too few emotes to sell. There may be enough now.
    if (todaysEmotes.currentEmotes.empty()) todaysEmotes = {};
    RenewIfDue();
    OnChanged();
}

void DailyEmotes::RenewIfDue() {
    if (Calendar::CorrectIfAhead(todaysEmotes.startTime)) ShopFile::Save(FileType::EmoteDeals, GetDailyEmotesAsJson());
    if (CycleEnd() < NbGameManager::GetUtcNow()) ForceRefresh();
}

void DailyEmotes::ForceRefresh() {
    if (CosmeticResources::EmoteDB().empty())
        return engine::Log::Warning("Trying to populate Daily Emotes with an empty EmoteDB");
    todaysEmotes = {NbGameManager::GetUtcNowTicks(), DrawEmotes()};
    ShopFile::Save(FileType::EmoteDeals, GetDailyEmotesAsJson());
    OnChanged();
}

const std::vector<int>& DailyEmotes::CurrentEmotes() { return todaysEmotes.currentEmotes; }
engine::DateTime DailyEmotes::CycleEnd() { return engine::DateTime{todaysEmotes.startTime}.AddHours(24); }

bool DailyEmotes::IsOwned(int emote) { return std::ranges::count(UserData::Instance()->UnlockedEmotes(), emote) > 0; }

bool DailyEmotes::Purchase(int emote) {
    if (IsOwned(emote) || !Rewards::Buy(Price::Gems(EmotePrice), {RewardLine::Emote(emote)}, RewardSource::Shop))
        return false;
    Report::EmoteBought(EmotePrice, emote);
    FileSave::RequestUploadOfAll();
    return true;
}

std::string DailyEmotes::GetDailyEmotesAsJson() { return engine::ToJson(todaysEmotes); }

void DailyEmotes::LoadDailyEmotesFromJson(const std::string& json) {
    todaysEmotes = ShopFile::Parse<DailyEmotesData>(json).value_or(todaysEmotes);
    OnChanged();
}

static const SavedProgress::Owner emoteDealFile{FileType::EmoteDeals, &engine::FromJson<DailyEmotesData>,
                                                &DailyEmotes::Load};
