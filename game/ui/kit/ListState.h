#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/ui/coach/SpeechBubble.h"

/// What stands in the place of a list that has no rows to show. Lay "ui/ListState" over the list.
class ListState : public engine::Component {
public:
    /// Says what would fill the list: "Add a friend by name!"
    void ShowEmpty(const LocText& text, Face face = Face::Guide);
    // While the player hasn't chosen between two copies of his progress, both say so, and their button asks him.
    void ShowLoading();
    /// With a button that raises `onRetry`. Without a text it blames the connection.
    void ShowOffline(const LocText& text = {});
    void Hide() { object->SetActive(false); }

    engine::Event<> onRetry;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    void Show(std::string_view state, const LocText& text);
    void Dress();
    void Retry();

    std::string state;
    LocText text;
    bool asksForChoice = false;
};
