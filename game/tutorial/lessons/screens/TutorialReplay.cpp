#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/tutorial/lessons/screens/TutorialStart.h"
#include "game/ui/framework/NbWindow.h"

/// The buttons in the settings that repeat the tutorial matches. Hidden from newcomers.
class TutorialReplay : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("PlayTutorial", this, &TutorialReplay::PlayTutorial);
        f.Method("PlayCoopTutorial", this, &TutorialReplay::PlayCoopTutorial);
    }

    void OnCreate() override {
        using namespace PlayerPrefsHandler;
        constexpr int pastAllSteps = 99;
        object->SetActive(UserData::Available() &&
                          (TutorialTwoComplete.Get() == 1 || CoopTutorialComplete.Get() == 1) &&
                          !UserData::Instance()->userDataInfo.identity.firebaseUniqueId.empty() &&
                          TutorialThreeComplete.Get() >= pastAllSteps);
    }

private:
    void PlayTutorial() { Play(false); }
    void PlayCoopTutorial() { Play(true); }
    void Play(bool isCoop) {
        TutorialStart::Replay(isCoop);
        engine::Destroy(object->GetComponentInParent<NbWindow>()->object);
    }
};

static const engine::Registered<TutorialReplay> registeredTutorialReplay;
