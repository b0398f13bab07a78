#pragma once

#include "engine/window/WindowEvents.h"
#include "game/core/singletons/SceneSingleton.h"

namespace engine {
class Label;
class RectTransform;
class ScrollView;
class TextInput;
} // namespace engine
namespace testers {
class Action;
} // namespace testers

/// Shows the options and actions of `SROptions` above every scene, by category or as search results. It isn't a modal
/// window: the game and its popups continue beneath it.
class TestersPanel : public SceneSingleton<TestersPanel> {
public:
    /// Switches on the testers' tools for this run.
    static void Install();

    bool IsOpen() const { return sheet->IsActiveSelf(); }
    void SetOpen(bool open);
    void Toggle() { SetOpen(!IsOpen()); }
    /// Moves the button clockwise to the next corner of the screen.
    void MoveCorner();

    /// Runs an action. If it has a question, the tester must confirm it first.
    void Press(const testers::Action& action);
    void Answer(bool confirmed);

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    void OnInput(const engine::WindowEvent& event);
    void Run(const testers::Action& action);
    void ListCategories();
    void Choose(const std::string& newCategory);
    void ListLines();
    void AddHeading(std::string text);
    void Refresh();

    engine::Ref<engine::SceneObject> sheet, categories, rows, question;
    engine::Ref<engine::RectTransform> corner;
    engine::Ref<engine::Label> dayOffset, questionText;
    engine::Ref<engine::ScrollView> list;
    engine::Ref<engine::TextInput> search;

    std::string category = "UserData";
    const testers::Action* asked = nullptr;
    double nextRefresh = 0;
};
