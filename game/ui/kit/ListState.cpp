#include "game/ui/kit/ListState.h"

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

void ListState::Show(std::string_view state, const LocText& text) {
    const Parts parts(*object);
    for (const std::string_view each : {"Empty", "Loading", "Offline"}) parts[each].SetActive(each == state);
    parts["Retry"].SetActive(state == "Offline");
    parts.Text("Text", text);
    object->SetActive(true);
}
