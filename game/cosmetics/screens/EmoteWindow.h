#pragma once

#include "engine/scene/Layout.h"
#include "engine/ui/widgets/ScrollView.h"

struct EmoteCosmetic;
class MenuEmotePrefab;

/// Shows the slots with the emotes for matches and, below them, a list of emotes to choose from. To fill a slot, the
/// player taps an emote that they own, and then the slot.
class EmoteWindow : public engine::Component {
public:
    void SwapEmote(const EmoteCosmetic& emote);
    void OnCurrentEmoteClick(std::size_t slot);
    void CancelSwap() { ShowSwap(nullptr); }

    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnEnable() override { scrollRect->SetNormalizedPosition(1, 1); }
    void OnDisable() override;

private:
    void SetCurrentEmotes();
    void PopulateContainer();
    void ShowSwap(const EmoteCosmetic* emote);

    const EmoteCosmetic* swappingEmote = nullptr;
    std::vector<engine::Ref<MenuEmotePrefab>> currentEmotePrefabs;

    engine::Ref<engine::SceneObject> slotsContainer, emotesGridContainer, swapEmoteContainer;
    engine::Ref<MenuEmotePrefab> swapEmote;
    engine::TemplateName menuEmotePrefab;
    engine::Ref<engine::ScrollView> scrollRect;
};
