#include "game/ui/rewards/CollectRewardsParticles.h"

#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/device/AudioManager.h"
#include "game/goods/Goods.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/effects/FlyIn.h"
#include "game/ui/framework/NbModal.h"

static const engine::Registered<CollectRewardsParticles> registeredCollectRewardsParticles;

namespace {
/// The animation for what the player has earned in the last match. Unset once the menu has opened.
std::optional<CollectRewardsParticles::Kind> broughtHome;

void NoteOutcome(const MatchOutcome& outcome) {
    using Kind = CollectRewardsParticles::Kind;
    const bool isCoop = GameController::IsCoopGame();
    const bool hasEarned = isCoop ? TDCore::SpawnManager::GetCurrentWaveIndex() >= 0 : outcome.trophyChange > 0;
    broughtHome = hasEarned ? std::optional(isCoop ? Kind::GoalChest : Kind::TrophyRoad) : std::nullopt;
}

const engine::PermanentSubscription listening(Settlement::onSettled, &NoteOutcome);
} // namespace

void CollectRewardsParticles::OnCreate() {
    SceneSingleton::OnCreate();
    skipParticles = false; // any screen that set it was destroyed with the previous menu
    for (FlyIn* flyIn : object->GetComponentsInChildren<FlyIn>(true))
        flyIn->onFinished.Subscribe(this, &CollectRewardsParticles::PlayOldest);
}

void CollectRewardsParticles::OnStart() {
    if (const auto kind = std::exchange(broughtHome, {})) StartRoutine(BringHome(*kind));
}

engine::Routine CollectRewardsParticles::BringHome(Kind kind) {
    co_await engine::Seconds(1);
    // Wait until no window covers the place where the pieces arrive. When a chest window closes, the reward popup only
    // opens a moment later, so wait for one more frame.
    co_await engine::Until([] { return !NbModal::ModalOpen() && engine::Time::Real() > NbModal::LastClosedTime(); });
    EnqueueRewardParticle(kind);
}

void CollectRewardsParticles::OnEnable() {
    if (!UserData::Available()) return;
    lastPremiumCurrency = UserData::Instance()->PremiumCurrency();
    lastFreemiumCurrency = UserData::Instance()->FreemiumCurrency();
    UserData::OnPremiumChange.Subscribe(this, &CollectRewardsParticles::OnPremiumChange);
    UserData::OnFreemiumChange.Subscribe(this, &CollectRewardsParticles::OnFreemiumChange);
}

void CollectRewardsParticles::OnDisable() {
    UserData::OnPremiumChange.Unsubscribe(this);
    UserData::OnFreemiumChange.Unsubscribe(this);
}

void CollectRewardsParticles::OnPremiumChange(int gems) {
    if (gems > std::exchange(lastPremiumCurrency, gems)) EnqueueRewardParticle(Kind::Premium);
}

void CollectRewardsParticles::OnFreemiumChange(int coins) {
    if (coins > std::exchange(lastFreemiumCurrency, coins)) EnqueueRewardParticle(Kind::Freemium);
}

void CollectRewardsParticles::EnqueueRewardParticle(Kind kind) {
    if (skipParticles || !Available() || Instance()->object->Find(engine::NameOf(kind)) == nullptr) return;
    Instance()->queue.push_back(kind);
    Instance()->PlayOldest();
}

void CollectRewardsParticles::EnqueueRewardParticles(const Goods& goods) {
    if (goods.Coins() > 0) EnqueueRewardParticle(Kind::Freemium);
    if (goods.Gems() > 0) EnqueueRewardParticle(Kind::Premium);
}

bool CollectRewardsParticles::ArePlaying() {
    return Available() &&
           std::ranges::any_of(Instance()->object->Children(), [](auto* kind) { return kind->IsActive(); });
}

void CollectRewardsParticles::PlayOldest() {
    if (queue.empty() || !IsActive()) return;
    const Kind kind = queue.front();
    queue.pop_front();
    object->Find(engine::NameOf(kind))->SetActive(true);
    if (kind == Kind::Premium || kind == Kind::Freemium)
        AudioManager::PlayPresetSFX(AudioManager::AudioTypeEnum::ReceiveCurrency);
}
