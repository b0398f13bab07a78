#include "game/ui/kit/ListState.h"

#include "game/persistence/transfer/SavedProgress.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<ListState> registeredListState;

void ListState::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("Retry", this, &ListState::Retry);
}

void ListState::ShowEmpty(const LocText& text, Face face) {
    Parts(*object).Picture("Empty", PictureOf(face));
    Show("Empty", text);
}

void ListState::ShowLoading() { Show("Loading", "txtLoading"); }
void ListState::ShowOffline(const LocText& text) { Show("Offline", text.IsEmpty() ? "txtListOffline" : text); }

void ListState::Show(std::string_view newState, const LocText& newText) {
    state = newState;
    text = newText;
    Dress();
    object->SetActive(true);
}

void ListState::Dress() {
    asksForChoice = state != "Empty" && SavedProgress::IsChoicePending();
    const std::string_view shown = asksForChoice ? "Offline" : std::string_view(state);
    const Parts parts(*object);
    for (const std::string_view each : {"Empty", "Loading", "Offline"}) parts[each].SetActive(each == shown);
    parts["Retry"].SetActive(shown == "Offline");
    parts.Text("Text", asksForChoice ? "txtChooseProgressFirst" : text);
}

void ListState::OnUpdate() {
    if (!state.empty() && asksForChoice != (state != "Empty" && SavedProgress::IsChoicePending())) Dress();
}

void ListState::Retry() { asksForChoice ? SavedProgress::onChoiceRequested() : onRetry(); }
