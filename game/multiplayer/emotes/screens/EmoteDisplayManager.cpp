#include "game/multiplayer/emotes/screens/EmoteDisplayManager.h"

#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "game/core/Constants.h"
#include "game/device/AudioManager.h"
#include "game/multiplayer/emotes/EmoteEventManager.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/cards/Emote.h"

static const engine::Registered<EmoteDisplayManager> registeredEmoteDisplayManager;

void EmoteDisplayManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("playerEmote", playerEmote)("opponentEmote", opponentEmote)("openEmotePanelButton", openEmotePanelButton);
    f("panel", panel)("emoteButtonsContainer", emoteButtonsContainer)("emoteButtonPrefab", emoteButtonPrefab);
    f.Method("CloseEmotePanel", this, &EmoteDisplayManager::CloseEmotePanel);
}

void EmoteDisplayManager::OnStart() {
    InitializeEmoteButtons(UserData::Available() ? UserData::Instance()->CurrentEmotes() : Constants::defaultEmotes);
    openEmotePanelButton->onClick.Subscribe(this, &EmoteDisplayManager::OpenEmotePanel);
    playerEmote->OnEmoteFinishedPlaying.Subscribe(this, [this] { openEmotePanelButton->SetInteractable(true); });
    EmoteEventManager::OnEmote.Subscribe(this, &EmoteDisplayManager::OnEmoteEvent);
}

void EmoteDisplayManager::InitializeEmoteButtons(const std::vector<int>& emoteIds) {
    bool hasAny = false;
    for (const int id : emoteIds) {
        const EmoteCosmetic* emote = CosmeticResources::GetEmote(id);
        if (emote == nullptr) continue;
        engine::SceneObject* key = engine::Instantiate(*emoteButtonPrefab, emoteButtonsContainer.Get());
        key->name = fmt::format("Emote{}", id);
        key->GetComponent<engine::Image>()->SetPicture(emote->picture);
        key->GetComponent<engine::Button>()->onClick.Subscribe(this, [id] { EmoteEventManager::SendEmote(id, true); });
        hasAny = true;
    }
    openEmotePanelButton->object->SetActive(hasAny);
}

void EmoteDisplayManager::OpenEmotePanel() {
    panel->SetActive(true);
    openEmotePanelButton->object->SetActive(false);
    autoCloseRoutine.Stop();
    autoCloseRoutine = StartRoutine(CloseLater());
}

void EmoteDisplayManager::CloseEmotePanel() {
    panel->SetActive(false);
    openEmotePanelButton->object->SetActive(true);
}

engine::Routine EmoteDisplayManager::CloseLater() {
    co_await engine::RealSeconds(autoCloseSeconds);
    CloseEmotePanel();
}

void EmoteDisplayManager::OnEmoteEvent(const EmoteCosmetic& emote, bool isPlayer) {
    (isPlayer ? playerEmote : opponentEmote)->ShowEmote(emote);
    AudioManager::PlaySFX("UI_Toast");
    if (!isPlayer) return;
    CloseEmotePanel();
    openEmotePanelButton->SetInteractable(false);
}
