#include "game/battle/screens/kit/UIMessage.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/screens/kit/UI.h"
#include "game/core/texts/LocText.h"
#include "game/ui/notices/Ticker.h"

#include <algorithm>
#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<UIMessage> registeredUIMessage;

static constexpr float shortSeconds = 1.25f, longSeconds = 5;

static engine::Label& LabelOf(const engine::SceneObject& item) {
    return *item.GetComponentInChildren<engine::Label>(true);
}

/// Returns whether the message is a hint. All hints begin with the same word, in each language.
static bool IsHint(const std::string& message) { return message.find(LocText("txtHint").Get()) != std::string::npos; }

void UIMessage::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("messageObj", messageObj)("scaleZoomed", scaleZoomed);
}

void UIMessage::OnCreate() {
    SceneSingleton::OnCreate();
    msgList.push_back({messageObj});
}

void UIMessage::OnEnable() { onPopupMessageE.Subscribe(this, &UIMessage::DisplayMessage); }

void UIMessage::OnDisable() {
    onPopupMessageE.Unsubscribe(this);
    for (const auto& item : msgList)
        if (item.object) item.object->SetActive(false); // their routines stop now, so they would never fade
}

void UIMessage::DisplayMessageStack(const std::string& message, bool longDuration, bool toast) {
    if (toast) Ticker::Show(LocText::Final(message), longSeconds * engine::Time::Scale());
    if (Available() && Instance()->IsActive()) Instance()->DisplayMessage(message, longDuration);
}

void UIMessage::DisplayMessage(const std::string& message, bool longDuration) {
    const auto showsHint = [](const auto& item) {
        return item.object->IsActiveSelf() && IsHint(LabelOf(*item.object).Text());
    };
    if (IsHint(message) && std::ranges::any_of(msgList, showsHint)) return;
    Item& item = ItemFor(message);
    LabelOf(*item.object).SetText(message);
    item.showing.Stop();
    item.fading.Kill();
    item.showing = StartRoutine(ShowItem(&item, longDuration ? longSeconds : shortSeconds));
}

UIMessage::Item& UIMessage::ItemFor(const std::string& message) {
    for (Item& item : msgList)
        if (item.object->IsActiveSelf() && LabelOf(*item.object).Text() == message) return item;
    for (Item& item : msgList)
        if (!item.object->IsActiveSelf()) return item;
    return msgList.emplace_back(Item{&UI::Clone(*messageObj, fmt::format("TextMessage{}", msgList.size() + 1))});
}

engine::Routine UIMessage::ShowItem(Item* item, float holdSeconds) {
    engine::SceneObject& plate = *item->object;
    if (!plate.IsActiveSelf()) plate.SetSiblingIndex(static_cast<int>(msgList.size()) - 1);
    plate.transform.SetLocalScale(1);
    UI::FadeIn(*plate.GetComponent<engine::CanvasGroup>(), 0.1f);
    engine::Tween::Start(this, engine::ScaleTo(plate, scaleZoomed, 0.1f)).Append(engine::ScaleTo(plate, 1, 0.25f));
    co_await engine::RealSeconds(0.1);
    co_await engine::RealSeconds(holdSeconds * engine::Time::Scale());
    item->fading = UI::FadeOut(*item->object->GetComponent<engine::CanvasGroup>(), 0.25f);
}

} // namespace TDCore
