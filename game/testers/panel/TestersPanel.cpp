/*
 * Runs the testers' panel: it opens and closes the sheet, lists the lines of SROptions by category
 * or search, and asks before actions that need a confirmation. The lists are built when the panel
 * first opens. After that, Choose and the search field rebuild the rows through ListLines, while
 * Refresh only updates the rows that exist. Setting `nextRefresh` to 0 requests a refresh in the
 * next update. `asked` holds the action whose question is open and is nullptr otherwise.
 */
#include "game/testers/panel/TestersPanel.h"

#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Scene.h"
#include "engine/text/Look.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/TextInput.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/SROptions.h"
#include "game/testers/panel/OptionRow.h"

#include <array>

namespace {

const engine::Registered<TestersPanel> registeredTestersPanel;
const testers::Action moveCornerAction{
    "SRDebug", "MoveSRDebugger", [] { TestersPanel::Instance()->MoveCorner(); }, {.needs = &TestersPanel::Available}};

constexpr double secondsBetweenRefreshes = 0.5;
constexpr int maxFoundLines = 30; // a single letter matches nearly all lines

// The result is never empty as long as categories are either named or "". ListLines relies on
// this, because an empty heading there means that no line was found.
std::string CategoryOf(const testers::Line& line) { return *line.category != '\0' ? line.category : "Default"; }

// Takes the last child each time instead of iterating, since destroying changes the list. The loop
// ends only because Destroy removes the child from its parent at once.
void DestroyChildren(engine::SceneObject& parent) {
    while (!parent.Children().empty()) engine::Destroy(parent.Children().back());
}

} // namespace

void TestersPanel::Install() {
    testers::enabled = true;
    engine::SceneObject& panel = *engine::Instantiate(engine::Layout::Template("testers/Panel"));
    panel.name = "Testers";
    engine::SceneManager::Keep(panel);
}

void TestersPanel::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("sheet", sheet)("categories", categories)("rows", rows)("question", question)("corner", corner);
    f("dayOffset", dayOffset)("questionText", questionText)("list", list)("search", search);
    f.Method("Toggle", this, &TestersPanel::Toggle).Method("Answer", this, &TestersPanel::Answer);
}

void TestersPanel::OnCreate() {
    SceneSingleton::OnCreate();
    engine::Input::onEvent.Subscribe(this, &TestersPanel::OnInput);
    search->onChanged.Subscribe(this, [this](const std::string&) { ListLines(); });
    // A changed property doesn't refresh the rows directly, so many changes in one frame cost a
    // single refresh.
    SROptions::PropertyChanged.Subscribe(this, [this](const std::string&) { nextRefresh = 0; });
}

/// Keys arrive here before any update, so no window beneath receives the Escape key that closes the panel.
void TestersPanel::OnInput(const engine::WindowEvent& event) {
    if (event.kind != engine::WindowEvent::Kind::KeyDown || event.repeated) return;
    if (event.key == engine::Key::F12) Toggle();
    if (event.key != engine::Key::Escape || !IsOpen()) return;
    // Marks the back press as used before anything closes. The first Escape then dismisses an open
    // question, and only the next one closes the panel.
    engine::Input::ConsumeBackPress();
    if (asked != nullptr) Answer(false);
    else SetOpen(false);
}

void TestersPanel::OnUpdate() {
    if (engine::Time::Real() >= nextRefresh) Refresh();
}

void TestersPanel::Refresh() {
    nextRefresh = engine::Time::Real() + secondsBetweenRefreshes;
    const int days = NbGameManager::advancingDays;
    // The plus sign is forced, so 3 gives "+3d" and -2 gives "-2d". No offset leaves the label
    // empty.
    dayOffset->SetText(days != 0 ? fmt::format("{:+}d", days) : "");
    for (OptionRow* row : rows->GetComponentsInChildren<OptionRow>()) row->Refresh();
}

void TestersPanel::SetOpen(bool open) {
    // Opening and closing both drop a pending question, so it can't be confirmed later in another
    // context.
    Answer(false);
    sheet->SetActive(open);
    if (!open) return;
    // Once the tabs exist, the rows, the category and the search text are kept from the last time,
    // and only the values are updated.
    if (!categories->Children().empty()) return Refresh();
    ListCategories();
    ListLines();
    CallLaterInRealTime(0, [this] { // in the next frame, when the list has its full length
        const auto place = static_cast<float>(categories->Find(category)->SiblingIndex());
        // Position 1 is the start of the list and 0 its end. The third of five tabs has index 2,
        // which gives 1 - 2 / 4 = 0.5.
        categories->GetComponentInParent<engine::ScrollView>()->SetNormalizedPosition(
            1, 1 - place / static_cast<float>(categories->Children().size() - 1));
    });
}

void TestersPanel::MoveCorner() {
    static const std::array<glm::vec2, 4> corners{{{0, 1}, {1, 1}, {1, 0}, {0, 0}}};
    // The order of the array is the order of travel: top left, top right, bottom right, bottom
    // left. After the last corner, or from an anchor that is none of the four, the button goes to
    // the first.
    const auto now = std::ranges::find(corners, corner->AnchorMin());
    const glm::vec2 next = now == corners.end() || now + 1 == corners.end() ? corners.front() : *(now + 1);
    corner->SetPivot(next);
    corner->SetAnchors(next, next);
    corner->SetAnchoredPosition({0, 0});
}

// ---------------------------------------------------------------- the lists

void TestersPanel::ListCategories() {
    for (const testers::Line* line : SROptions::Lines()) {
        const std::string name = CategoryOf(*line);
        // Compares only with the last tab, so the lines of a category must follow one another, or
        // it would get a second tab.
        if (!categories->Children().empty() && categories->Children().back()->name == name) continue;
        engine::SceneObject& tab = *engine::Instantiate(engine::Layout::Template("testers/Category"), categories.Get());
        tab.name = name;
        tab.GetComponentInChildren<engine::Label>()->SetPlainText(name);
        tab.GetComponent<engine::Button>()->onClick.Subscribe(this, [this, name] { Choose(name); });
    }
}

void TestersPanel::Choose(const std::string& newCategory) {
    category = newCategory;
    // Silent, because the search field's own event would call ListLines as well and build the rows
    // twice.
    search->SetTextSilently({});
    ListLines();
}

void TestersPanel::ListLines() {
    const std::string wanted = engine::text::Lower(engine::text::Trim(search->Text()));
    for (engine::SceneObject* tab : categories->Children()) {
        // A search runs across the categories, so no tab is highlighted while there is search
        // text.
        const bool isChosen = wanted.empty() && tab->name == category;
        tab->Find("Chosen")->SetActive(isChosen);
        tab->GetComponentInChildren<engine::Label>()->color =
            engine::Look::ColorNamed(isChosen ? "textOnAccent" : "textSoft");
    }

    DestroyChildren(*rows);
    std::string heading;
    int found = 0;
    for (const testers::Line* line : SROptions::Lines()) {
        const std::string own = CategoryOf(*line);
        // Category, name and label are searched as one lowercase text, so a part of any of them
        // matches.
        const std::string searched = engine::text::Lower(fmt::format("{} {} {}", own, line->name, line->Label()));
        if (wanted.empty() ? own != category : searched.find(wanted) == std::string::npos) continue;
        // Goes on counting after the limit, so that the last heading can tell the rest. 45 matches
        // give 30 rows and "and 15 more". Without a search, `found` stays 0 and the limit doesn't
        // apply.
        if (!wanted.empty() && ++found > maxFoundLines) continue;
        // Adds a heading whenever the category differs from that of the previous listed line.
        if (std::exchange(heading, own) != own) AddHeading(own);
        OptionRow::Add(*line, *rows);
    }
    if (heading.empty()) AddHeading("Nothing found");
    if (found > maxFoundLines) AddHeading(fmt::format("and {} more", found - maxFoundLines));
    // Stops a scroll that is still under way, which would otherwise carry the new list away from
    // its start.
    list->SetVelocity({0, 0});
    list->content->SetAnchoredPosition({0, 0});
}

void TestersPanel::AddHeading(std::string text) {
    engine::Instantiate(engine::Layout::Template("testers/Heading"), rows.Get())
        ->GetComponent<engine::Label>()
        ->SetPlainText(std::move(text));
}

// ---------------------------------------------------------------- actions

void TestersPanel::Press(const testers::Action& action) {
    if (action.details.asks == nullptr) return Run(action);
    // Only the address is kept until the answer, so the action must outlive the question.
    asked = &action;
    questionText->SetPlainText(fmt::format("{}\n\n{}", action.Label(), action.details.asks));
    question->SetActive(true);
}

void TestersPanel::Answer(bool confirmed) {
    question->SetActive(false);
    // `asked` is cleared before the action runs, because Run may close the panel, and that calls
    // Answer again.
    if (const testers::Action* action = std::exchange(asked, nullptr); action != nullptr && confirmed) Run(*action);
}

void TestersPanel::Run(const testers::Action& action) {
    // The panel closes before the action runs, so the action already finds it closed. Afterwards a
    // refresh is due, since the action may have changed values shown in the rows.
    if (action.details.closes) SetOpen(false);
    action.Press();
    nextRefresh = 0;
}
