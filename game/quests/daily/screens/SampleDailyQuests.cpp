#include "engine/scene/Scene.h"
#include "game/core/testers/Option.h"
#include "game/quests/daily/QuestsSystemBase.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"

/// For testers: simple daily quests that count page changes in the menu and taps on their own popup. Their only reward
/// is a short message.
class SampleDailyQuests : public QuestsSystemBase {
public:
    enum Counted { Tap, PageChange };

    SampleDailyQuests() { randomizeQuestsDaily = true, numDailyQuests = 2, numBonusQuests = 1; }

    static void Open() {
        auto* sample = engine::SceneManager::FindFirst<SampleDailyQuests>();
        if (sample != nullptr) sample->Show();
        else engine::SceneObject::Create("SampleDailyQuests")->AddComponent<SampleDailyQuests>();
    }

private:
    std::optional<QuestsDataBaseSO> LoadQuestDataSO() const override {
        return QuestsDataBaseSO{.version = 1,
                                .dailyQuests = {{1, "Tap twice", Tap, 2, "Icons/hand"},
                                                {2, "Turn a page", PageChange, 1, "Icons/arrow_right"},
                                                {3, "Turn four pages", PageChange, 4, "Icons/arrow_right"}},
                                .bonusQuests = {{4, "Tap once", Tap, 1, "Icons/gift"}}};
    }
    void InitializeQuestsCallbacks() override {
        StandardUIController::Instance()->OnPageChanged.Subscribe(
            this, [this](StandardMenuPage) { AddQuestProgress(1, PageChange); });
    }
    void TearDownQuestsCallbacks() override {} // the subscription ends with this component
    void AddQuestRewards(const QuestDataBase& quest) override {
        ToasterManager::Toast(LocText::Final("Done: " + quest.QuestTitle));
    }
    void OnQuestsInitialized() override { Show(); }

    void Show() {
        PopupContent popup{.title = LocText::Final("Daily quests"),
                           .okText = LocText::Final("Tap"),
                           .cancelText = LocText::Final("Close")};
        for (const Kind kind : {Daily, Bonus})
            for (std::size_t place = 0; const QuestDataBase& quest : std::vector(GetQuests(kind))) {
                const bool isDone = IsQuestProgressCompleted(kind, quest.QuestID);
                if (isDone) OnQuestRewardsAccepted(kind, quest.QuestID);
                const float progress = GetCurrentQuestsProgress(kind).at(place++);
                popup.messages.push_back(
                    {LocText::Final(fmt::format("{}: {} / {}", quest.QuestTitle, progress, quest.NumRequired)),
                     engine::Picture(isDone ? "Icons/check" : quest.Icon)});
            }
        popup.onOk = [self = engine::Ref(this)] {
            if (!self) return;
            self->AddQuestProgress(1, Tap);
            self->CallLaterInRealTime(0.3, &Open); // after this popup has closed
        };
        StandardUIController::ShowGenericPopup(std::move(popup));
    }
};

static const engine::Registered<SampleDailyQuests> registeredSampleDailyQuests;
static const testers::Action sampleQuestsAction{"Quests",
                                                "GenericDailyQuests",
                                                &SampleDailyQuests::Open,
                                                {.needs = &StandardUIController::MainMenuActive, .closes = true}};
