#pragma once

#include "game/events/special/EventRun.h"
#include "game/ui/framework/NbWindow.h"

class PlayerInfoStatic;

/// Changes the deck of a run: the player taps a card, and then the card that it should replace.
class EventRosterInventory : public NbWindow {
public:
    static void Open(const EventRun& run);

    void Describe(engine::Fields& f) override;

private:
    void Initialize(const EventRun& ofRun);
    engine::SceneObject& AddTile(engine::SceneObject& parent, std::string name, std::function<void()> onTap);
    void UpdateEventRoster();
    bool IsPlayerInEventRoster(int cardId) const;

    void Choose(const PlayerInfoStatic& card);
    void TapSlot(int slot);

    engine::Ref<engine::SceneObject> rosterSection, contentContainer, about;
    EventRun run;
    std::vector<const PlayerInfoStatic*> choices;
    const PlayerInfoStatic* chosen = nullptr; ///< The card that the window describes.
};
