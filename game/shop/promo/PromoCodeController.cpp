#include "game/shop/promo/PromoCodeController.h"

#include "engine/core/Text.h"
#include "engine/scene/Scene.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/core/utilities/CallService.h"
#include "game/economy/Rewards.h"
#include "game/pass/SeasonCheck.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/ShopFile.h"
#include "game/shop/promo/PromoInfo.h"
#include "game/shop/reports/ShopReports.h"
#include "services/database/Database.h"

using services::Database;

namespace {

using PromoOutcome = std::optional<PromoInfo::Refusal>;

constexpr float promoTimeoutSeconds = 10;
constexpr std::size_t longestPromoCode = 64;

engine::RoutineHandle redeeming;

std::string PendingClaimPath() { return "pending_claims/" + engine::text::Lower(UserData::Instance()->Nickname()); }

/// Returns whether the text can be a code. It must not contain characters that a database path doesn't allow.
bool CanBeACode(const std::string& code) {
    const auto isForbidden = [](unsigned char letter) {
        return letter <= ' ' || std::string_view("#$./[]<>").find(letter) != std::string::npos;
    };
    return !code.empty() && code.size() <= longestPromoCode && std::ranges::none_of(code, isForbidden);
}

PromoOutcome CannotBeGiven(const std::string& code) { return {{{"PromoFailed", {code}}}}; }

PromoOutcome GrantPromoPass(const std::string& code, const PromoInfo& promo) {
    if (!promo.Currencies().empty() || !promo.RandomCards().empty() || !promo.cards_package.empty() ||
        !promo.chests.empty()) {
        FirebaseLog::Error("PromoCodePopup: grant_korvane_pass cannot be combined with other rewards. Skipping grant.");
        return CannotBeGiven(code);
    }
    SeasonCheck::CheckSeasonEnd(); // after the end of the month, the pass is for the new season
    if (UserData::Instance()->IsBattlePassUnlocked()) return {{"PromoAlreadyHasKorvanePass"}};
    UserData::Instance()->UnlockBattlePass(true);
    Report::PromoCodeRedeemed(code, {}, true);
    return std::nullopt;
}

PromoOutcome GrantPromoChest(const std::string& code, const PromoInfo& promo) {
    const auto first =
        std::ranges::find_if(promo.chests, [](const PromoInfo::Chest& each) { return each.chest_id >= 0; });
    const int arena = UserData::Instance()->Arena();
    const ChestInfo* chest =
        first != promo.chests.end() ? Chests::GetChestInfo(Chests::ChestType{first->chest_id}, arena) : nullptr;
    if (chest == nullptr || !Chests::IsKnown(*chest)) return CannotBeGiven(code);
    Chests::OpenChest(*chest, arena, false, RewardSource::PromoCode, code);
    return std::nullopt;
}

/// Grants either the pass, or cards (listed or random) with currencies, or just a chest, or just currencies.
PromoOutcome GrantPromoRewards(const std::string& code, const PromoInfo& promo) {
    if (promo.grant_korvane_pass) return GrantPromoPass(code, promo);
    Goods goods = promo.cards_package.empty() ? promo.RandomCards() : promo.ListedCards();
    if (goods.empty() && promo.cards_package.empty() && !promo.chests.empty()) return GrantPromoChest(code, promo);
    goods.Add(promo.Currencies());
    const auto given = Rewards::Grant(goods, RewardSource::PromoCode, "txtCodeRedeemedTitle");
    if (!given) return CannotBeGiven(code);
    Report::PromoCodeRedeemed(code, *given, false);
    return std::nullopt;
}

PromoOutcome TryPromo(const std::string& code, const Database::Stored& json, bool isFromWeb) {
    if (!json) return {{{"PromoNotValid", {code}}, true}};
    const auto promo = ShopFile::Parse<PromoInfo>(*json);
    if (!promo) return {{{"PromoFailed", {code}}, true}};
    if (const PromoOutcome refusal = promo->Judge(code, isFromWeb)) return refusal;
    if (const PromoOutcome refusal = GrantPromoRewards(code, *promo)) return refusal;

    UserData::Instance()->userDataInfo.claims.redeemedPromoCode.push_back(code);
    UserData::Instance()->SaveUserData(true);
    FileSave::RequestUploadOfAll();
    PromoCodeController::onPromoResultReturnE(code, *promo);
    return std::nullopt;
}

/// Removes the claim that waits under the player's name. A claim for another code stays.
engine::Routine RemoveWebPromo(std::string code) {
    const std::function<Database::Stored(const Database::Stored&)> clear =
        [code](const Database::Stored& claim) -> Database::Stored {
        if (!claim || engine::text::Lower(*claim) != engine::ToJson(code)) return std::nullopt;
        return engine::ToJson(std::string());
    };
    const std::string path = PendingClaimPath();
    const auto answer = co_await CallService(promoTimeoutSeconds, &Database::Transact, path, clear);
    if (!answer) engine::Log::Warning("Failed to remove pending promo code: {}", answer.error);
}

engine::Routine RedeemPromo(std::string code, bool isFromWeb) {
    const std::string path = "promo_prod/" + code;
    const auto answer = co_await CallService(promoTimeoutSeconds, &Database::Read, path);
    if (!answer) {
        engine::Log::Warning("Error in accessing server: {}", answer.error);
        PromoCodeController::onRedeemFailedE(code, answer.failure == services::Failure::Unreachable ? "PromoServerError"
                                                                                                    : "PromoCodeError");
        co_return;
    }
    const PromoOutcome refusal = TryPromo(code, *answer.value, isFromWeb);
    if (refusal) PromoCodeController::onRedeemFailedE(code, refusal->message);
    if (refusal ? refusal->isFinal : PendingSaves::Finish()) co_await RemoveWebPromo(code);
}

engine::Routine CollectPromo() {
    // Collecting the gift deletes it from the cloud. If the player then replaced their progress, it would be lost.
    if (SavedProgress::IsChoicePending()) {
        PromoCodeController::onRedeemFailedE({}, "txtChooseProgressFirst");
        co_return SavedProgress::onChoiceRequested();
    }
    if (SavedProgress::MayBeReplaced()) co_return PromoCodeController::onRedeemFailedE({}, "PromoServerError");
    const std::string path = PendingClaimPath();
    const auto answer = co_await CallService(promoTimeoutSeconds, &Database::Read, path);
    const std::string nickname = UserData::Instance()->Nickname();
    // Players whose name isn't registered in the cloud aren't allowed to read the claim, and have none.
    if (!answer && answer.failure != services::Failure::Refused) {
        engine::Log::Warning("Failed to get pending promo code for {}", nickname);
        PromoCodeController::onRedeemFailedE({}, "PromoServerError");
    } else if (!answer || !*answer.value) {
        PromoCodeController::onRedeemFailedE({}, {"txtNoPendingPromo", {nickname}});
    } else if (const auto code = engine::text::Lower(ShopFile::Parse<std::string>(**answer.value).value_or(""));
               CanBeACode(code)) {
        if (engine::SceneManager::ActiveName() == "StandardMenu") {
            co_await RedeemPromo(code, true);
            co_return;
        }
        engine::Log::Warning("Not in StandardMenu scene, not redeeming promo code {}", code); // the claim remains
        PromoCodeController::onRedeemFailedE(code, {"PromoFailed", {code}});
    } else {
        PromoCodeController::onRedeemFailedE({}, "PromoNoGift");
    }
}

void StartPromoRequest(engine::Routine request) {
    if (redeeming.IsRunning()) return PromoCodeController::onRedeemFailedE({}, "PromoProcessing");
    PromoCodeController::onWaitingForResultsE();
    redeeming = NbGameManager::Instance()->StartRoutine(std::move(request));
}

} // namespace

void PromoCodeController::RedeemCode(const std::string& typed) {
    std::string code = engine::text::Lower(engine::text::Trim(typed));
    if (CanBeACode(code)) return StartPromoRequest(RedeemPromo(code, false));
    std::ranges::replace(code, '<', ' '); // the code is displayed as rich text
    onRedeemFailedE(code, code.empty() ? LocText("PromoNoGift") : LocText("PromoNotValid", {code}));
}

void PromoCodeController::GrantPromoFromWeb() { StartPromoRequest(CollectPromo()); }
