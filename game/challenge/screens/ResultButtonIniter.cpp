/*
 * Applies a label, a skin and an action to a button, and runs the action on a click.
 */
#include "game/challenge/screens/ResultButtonIniter.h"

#include "engine/ui/widgets/Button.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<ResultButtonIniter> registeredResultButtonIniter;

void ResultButtonIniter::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("skin", skin);
    f.Method("OnClick", this, &ResultButtonIniter::OnClick);
}

void ResultButtonIniter::Show(ResultButtonData data) {
    Parts(*object).Text("Label", data.name);
    // `at` throws if `skin` is too short. As `backSkin` is 2, the list needs at least three
    // pictures.
    GetComponent<engine::Button>()->SetPictures(skin.at(data.color), skin.at(data.color));
    callback = std::move(data.callback);
}

void ResultButtonIniter::OnClick() {
    if (const auto call = callback) call(); // a copy, because the callback may change this button
}
