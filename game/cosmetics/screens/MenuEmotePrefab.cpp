/*
 * Shows an emote as a still picture and plays the animated version over it on demand. Init stores
 * the record, look and callback, and SetEmoteImage draws them, again on each enable and each emote
 * change. ShowEmoteAnimation fades the picture out and starts the animation; when that ends,
 * EmoteFinishedPlaying fades the picture back in and may start the next loop. All fades go through
 * `emoteSequence`, which is killed before a new one starts, so two fades never compete for the
 * picture's alpha.
 */
#include "game/cosmetics/screens/MenuEmotePrefab.h"

#include "engine/ui/Motions.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/cards/Emote.h"
#include "game/ui/notices/ToasterManager.h"

static const engine::Registered<MenuEmotePrefab> registeredMenuEmotePrefab;

static constexpr float emoteFadeSeconds = 0.1f;

void MenuEmotePrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("staticEmoteImage", staticEmoteImage)("emoteInstance", emoteInstance)("emptyEmoteSprite", emptyEmoteSprite);
    f("checkmark", checkmark)("lock", lock)("legendaryBorderContainer", legendaryBorderContainer);
    f("loopAnimation", loopAnimation).Method("OnClick", this, &MenuEmotePrefab::OnClick);
}

void MenuEmotePrefab::OnCreate() {
    UserData::OnEmoteChange.Subscribe(this, &MenuEmotePrefab::SetEmoteImage);
    emoteInstance->OnEmoteFinishedPlaying.Subscribe(this, &MenuEmotePrefab::EmoteFinishedPlaying);
}

// Disabling can interrupt a fade, so the picture's alpha is set back to 1. Otherwise the tile
// could come back invisible. Both references are checked because they may be gone by now.
void MenuEmotePrefab::OnDisable() {
    emoteSequence.Kill();
    if (emoteInstance) emoteInstance->object->SetActive(false);
    if (staticEmoteImage) staticEmoteImage->color.a = 1;
}

void MenuEmotePrefab::Init(int emoteId, const Look& newLook, std::function<void()> callback) {
    // For an unknown id, the tile keeps its earlier emote, look and callback. The overload with a
    // record would show an empty slot instead.
    if (const EmoteCosmetic* record = CosmeticResources::GetEmote(emoteId)) Init(record, newLook, std::move(callback));
}

void MenuEmotePrefab::Init(const EmoteCosmetic* record, const Look& newLook, std::function<void()> callback) {
    emote = record;
    look = newLook;
    okButtonCallback = std::move(callback);
    SetEmoteImage();
}

bool MenuEmotePrefab::IsGrey() const {
    return emote != nullptr && look.showLocked && !CosmeticResources::EmoteIsUnlocked(emote->id);
}

// Also runs before Init, through OnEnable, when `emote` is still nullptr. The tile then looks like
// an empty slot.
void MenuEmotePrefab::SetEmoteImage() {
    staticEmoteImage->SetPicture(emote != nullptr ? emote->picture : emptyEmoteSprite);
    staticEmoteImage->greyscale = IsGrey();
    lock->SetActive(IsGrey());
    checkmark->SetActive(emote != nullptr && look.showIsCurrent && CosmeticResources::EmoteIsCurrent(emote->id));
    legendaryBorderContainer->SetActive(emote != nullptr && emote->isLegendary);
}

void MenuEmotePrefab::OnClick() {
    // A copy, because the callback may fill this tile again.
    if (const auto callback = okButtonCallback) return callback();
    // Only reached without a callback. A locked emote shows the hint and still plays, in grey.
    if (emote != nullptr && !CosmeticResources::EmoteIsUnlocked(emote->id))
        if (const LocText how = emote->unlockCondition.GetUnlockInfoString("txtEmote"); !how.IsEmpty())
            ToasterManager::Toast(how);
    ShowEmoteAnimation();
}

void MenuEmotePrefab::ShowEmoteAnimation() {
    if (emote == nullptr) return ToasterManager::Toast("txtEmoteSlotEmpty");
    emoteSequence.Kill();
    // The picture returns shortly before the animation ends. For 2 seconds, it fades out in 0.1,
    // waits 1.7 and fades in for 0.1, so it's back after 1.9. An animation shorter than 0.3
    // seconds would give a negative wait, hence the limit of 0.
    emoteSequence = engine::Tween::Start(this, engine::AlphaTo(*staticEmoteImage, 0, emoteFadeSeconds))
                        .AppendInterval(std::max(0.0f, emoteInstance->emoteAnimLength - 3 * emoteFadeSeconds))
                        .Append(engine::AlphaTo(*staticEmoteImage, 1, emoteFadeSeconds));
    emoteInstance->ShowEmote(*emote, IsGrey());
}

void MenuEmotePrefab::CancelEmoteAnimation() {
    if (!emoteInstance->object->IsActiveSelf()) return;
    emoteInstance->object->SetActive(false);
    // Called by hand to bring the picture back. With `loopAnimation` on, this also schedules the
    // next round.
    EmoteFinishedPlaying();
}

void MenuEmotePrefab::EmoteFinishedPlaying() {
    constexpr float secondsBetweenLoops = 2;
    emoteSequence.Kill();
    emoteSequence = engine::Tween::Start(this, engine::AlphaTo(*staticEmoteImage, 1, emoteFadeSeconds));
    // Closes the loop: the picture fades in, 2 seconds pass and ShowEmoteAnimation starts over,
    // until OnDisable kills the sequence.
    if (loopAnimation) emoteSequence.AppendInterval(secondsBetweenLoops).OnComplete([this] { ShowEmoteAnimation(); });
}
