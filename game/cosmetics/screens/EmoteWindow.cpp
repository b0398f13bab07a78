/*
 * Lets the player put emotes into slots. OnStart builds the slot tiles, then the list, and
 * subscribes to emote changes so that the slots are filled again. A tap on an owned emote in the
 * list leads to SwapEmote, which opens the swap view; the next tap on a slot ends it in
 * OnCurrentEmoteClick. `swappingEmote` holds the state in between: while it's nullptr, a tap on a
 * slot only plays its emote.
 */
#include "game/cosmetics/screens/EmoteWindow.h"

#include "game/cosmetics/CosmeticReports.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/cosmetics/screens/CosmeticNews.h"
#include "game/cosmetics/screens/MenuEmotePrefab.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/effects/WiggleUI.h"
#include "game/ui/notices/ToasterManager.h"

static const engine::Registered<EmoteWindow> registeredEmoteWindow;

void EmoteWindow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("slotsContainer", slotsContainer)("emotesGridContainer", emotesGridContainer)("scrollRect", scrollRect);
    f("menuEmotePrefab", menuEmotePrefab)("swapEmoteContainer", swapEmoteContainer)("swapEmote", swapEmote);
    f.Method("CancelSwap", this, &EmoteWindow::CancelSwap);
}

void EmoteWindow::OnStart() {
    if (CosmeticResources::EmoteDB().empty()) return;
    for (std::size_t slot = 0; slot < UserData::Instance()->CurrentEmotes().size(); ++slot) {
        engine::SceneObject* tile = engine::Instantiate(*menuEmotePrefab, slotsContainer.Get());
        tile->name = fmt::format("Slot{}", slot);
        // Added switched off. ShowSwap turns it on for as long as a slot has to be chosen, and
        // expects each slot to have one.
        tile->AddComponent<WiggleUI>()->SetEnabled(false);
        currentEmotePrefabs.push_back(tile->GetComponent<MenuEmotePrefab>());
    }
    // Needs the slot tiles from the loop above, because it fills only as many slots as there are
    // tiles.
    SetCurrentEmotes();
    PopulateContainer();
    UserData::OnEmoteChange.Subscribe(this, &EmoteWindow::SetCurrentEmotes);
}

void EmoteWindow::OnDisable() {
    if (swapEmoteContainer) CancelSwap(); // null while the window is being destroyed
}

void EmoteWindow::SetCurrentEmotes() {
    const std::vector<int>& equipped = UserData::Instance()->CurrentEmotes();
    for (std::size_t slot = 0; slot < std::min(equipped.size(), currentEmotePrefabs.size()); ++slot)
        currentEmotePrefabs[slot]->Init(CosmeticResources::GetEmote(equipped[slot]), {},
                                        [this, slot] { OnCurrentEmoteClick(slot); });
}

void EmoteWindow::PopulateContainer() {
    // Goes through the database twice to list the owned emotes first. If 0 and 2 are owned and 1
    // isn't, the order is 0, 2, 1.
    for (const bool owned : {true, false})
        for (const EmoteCosmetic& emote : CosmeticResources::EmoteDB()) {
            if (emote.hidden || CosmeticResources::EmoteIsUnlocked(emote.id) != owned) continue;
            auto* tile =
                engine::Instantiate(*menuEmotePrefab, emotesGridContainer.Get())->GetComponent<MenuEmotePrefab>();
            tile->object->name = fmt::format("Emote{}", emote.id);
            // Keeps pointers to the tile and to the record in the database, so both have to
            // outlive the callback.
            const auto choose = [this, tile, record = &emote] {
                tile->ShowEmoteAnimation();
                SwapEmote(*record);
            };
            // A locked emote gets no callback. Its tap then falls through to the tile's own
            // handling, which tells the player how to get the emote.
            tile->Init(&emote, {.showLocked = true, .showIsCurrent = true}, owned ? choose : std::function<void()>());
        }
    CosmeticNews::MarkTiles(false, *emotesGridContainer);
}

void EmoteWindow::SwapEmote(const EmoteCosmetic& emote) {
    // An emote that is already in a slot can't be chosen again, so no emote fills two slots
    // through this window.
    if (CosmeticResources::EmoteIsCurrent(emote.id)) return ToasterManager::Toast("txtEmoteAlreadySelected");
    ShowSwap(&emote);
    swapEmote->Init(&emote, {});
    swapEmote->ShowEmoteAnimation();
}

// The one place that starts and ends a swap, so that the stored emote, the container and the
// wiggling slots agree. Passing nullptr ends the swap, and doing so without a swap is harmless.
void EmoteWindow::ShowSwap(const EmoteCosmetic* emote) {
    swappingEmote = emote;
    swapEmoteContainer->SetActive(emote != nullptr);
    for (const auto& slot : currentEmotePrefabs) {
        // Stops emotes that are still playing in the slots before they start to wiggle.
        if (emote != nullptr) slot->CancelEmoteAnimation();
        slot->GetComponent<WiggleUI>()->SetEnabled(emote != nullptr);
    }
}

void EmoteWindow::OnCurrentEmoteClick(std::size_t slot) {
    if (swappingEmote == nullptr) return currentEmotePrefabs.at(slot)->ShowEmoteAnimation();
    // Uses the player's record instead of the tile, because a slot may contain an emote that this version doesn't know.
    const int newEmote = swappingEmote->id, oldEmote = UserData::Instance()->CurrentEmotes().at(slot);
    // Clears `swappingEmote`, which is why its id is copied first. A swap that is refused below
    // therefore also closes the view, but isn't reported.
    ShowSwap(nullptr);
    if (UserData::Instance()->SwapCurrentEmote(oldEmote, newEmote)) Report::EmoteSwapped(newEmote, oldEmote);
}
