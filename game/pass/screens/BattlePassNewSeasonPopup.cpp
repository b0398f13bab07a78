#include "game/core/texts/LocText.h"
#include "game/pass/SeasonCheck.h"
#include "game/pass/screens/PassWindows.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/widgets/CountdownLabel.h"

/// Announces the pass of a new season.
class BattlePassNewSeasonPopup : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("OpenBattlePass", this, &BattlePassNewSeasonPopup::OpenBattlePass);
    }

    void OnStart() override {
        const Parts parts(*object);
        parts.Text("Frame/Ribbon/Title", LocText::Final(PassWindows::SeasonNumber()));
        parts.Picture("Frame/Banner/Picture", engine::Picture(PassWindows::BattlePassBanner()));
        parts.Text("Frame/Banner/Name", LocText::Final(PassWindows::SeasonName()));
        parts.Text("Frame/Rewards", LocText::Final(PassWindows::TotalsText()));
        parts.Get<CountdownLabel>("Frame/Time").CountTo({SeasonCheck::seasonEndTimeTicks()});
    }

private:
    void OpenBattlePass() {
        PassWindows::OpenBattlePass();
        GetComponent<NbWindow>()->CloseWindow();
    }
};

static const engine::Registered<BattlePassNewSeasonPopup> registeredBattlePassNewSeasonPopup;
