#include "game/menu/Backdrop.h"

#include "engine/assets/Assets.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Motions.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<Backdrop> registeredBackdrop;

void Backdrop::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("shown", shown)("coming", coming);
}

void Backdrop::OnStart() {
    StandardUIController& menu = *StandardUIController::Instance();
    shown->SetPicture(PlaceOf(menu.CurrentPage()));
    menu.OnPageChanged.Subscribe(this, &Backdrop::FadeTo);
    UserData::OnTrophyChange.Subscribe(this, [this, &menu](auto&&...) { FadeTo(menu.CurrentPage()); });
}

engine::Picture Backdrop::PlaceOf(StandardMenuPage page) {
    const int arena = UserData::Available() ? UserData::Instance()->Arena() : 0;
    const std::string name = page == StandardMenuPage::MainMenu
                                 ? "Backgrounds/Lands/land_" + std::to_string(arena)
                                 : "Backgrounds/Pages/" + engine::text::Lower(std::string(engine::NameOf(page)));
    // Content may add arenas without a picture.
    return engine::Picture(engine::Assets::FindResource(name) ? name : "Backgrounds/menu");
}

void Backdrop::FadeTo(StandardMenuPage page) {
    fading.Complete();
    const engine::Picture place = PlaceOf(page);
    if (place == shown->GetPicture()) return;
    coming->SetPicture(place);
    coming->color.a = 0;
    fading = engine::Tween::Start(this, engine::AlphaTo(*coming, 1, 0.3f)).OnComplete([this] {
        shown->SetPicture(coming->GetPicture());
        coming->color.a = 0;
    });
}
