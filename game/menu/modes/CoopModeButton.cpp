#include "engine/ui/Label.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/menu/modes/GameModeButton.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/ui/shell/StandardUIController.h"

#include <fmt/core.h>

/// Shows how many co-op matches are left. When there are none left, it offers more.
class CoopModeButton : public GameModeButton {
public:
    static constexpr float secondsBetweenChecks = 0.25f;

    void Describe(engine::Fields& f) override {
        GameModeButton::Describe(f);
        f("coopModeCount", coopModeCount);
        f.Method("CoopButtonClicked", this, &CoopModeButton::CoopButtonClicked);
    }

    void OnStart() override { object->SetActive(ArenaCatalog::Current().showCoopMode); }

    void OnEnable() override {
        GameModeButton::OnEnable();
        StartRoutine(CheckTimer());
    }

private:
    engine::Routine CheckTimer() {
        while (true) {
            CoopEntries::RefreshIfDue();
            coopModeCount->SetText(fmt::format("{}/{}", CoopEntries::Count(), CoopEntries::Maximum()));
            co_await engine::RealSeconds(secondsBetweenChecks);
        }
    }

    void CoopButtonClicked() {
        if (CoopEntries::Count() > 0) MatchStart::StartCoopGame();
        else StandardUIController::Instance()->OpenWindow("menu/modes/CoopPopup");
    }

    engine::Ref<engine::Label> coopModeCount;
};

static const engine::Registered<CoopModeButton> registeredCoopModeButton;
