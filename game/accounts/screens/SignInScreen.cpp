#include "game/ui/framework/NbModal.h"
#include "game/ui/localization/LocalizedTMPro.h"

/// Covers the screen while the player waits for their account, since changes could be lost.
class SignInScreen : public NbModal {
public:
    float ellipsesDelay = 0.35f;
    int maxEllipses = 3;

    void Describe(engine::Fields& f) override {
        NbModal::Describe(f);
        f("workingMessage", workingMessage)("ellipsesDelay", ellipsesDelay)("maxEllipses", maxEllipses);
    }
    void OnStart() override { StartRoutine(CountDots()); }

private:
    engine::Routine CountDots() {
        for (int dots = 0;; dots = (dots + 1) % (maxEllipses + 1)) {
            workingMessage->SetText(LocText("txtSigningIn").Get() + std::string(dots, '.'));
            co_await engine::RealSeconds(ellipsesDelay);
        }
    }

    engine::Ref<LocalizedTMPro> workingMessage;
};

static const engine::Registered<SignInScreen> registeredSignInScreen;
