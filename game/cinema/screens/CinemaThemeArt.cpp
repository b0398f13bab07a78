#include "engine/scene/Component.h"
#include "game/cinema/AdCinema.h"

/// Shows only the child with the name of the cinema's current theme.
class CinemaThemeArt : public engine::Component {
public:
    void OnCreate() override {
        AdCinema::onEntriesUpdated.Subscribe(this, &CinemaThemeArt::Refresh);
        Refresh();
    }

private:
    void Refresh() {
        const std::string_view theme = engine::NameOf(std::max(AdCinema::CurrentTheme(), CinemaTheme::Generic));
        for (engine::SceneObject* art : object->Children()) art->SetActive(art->name == theme);
    }
};

static const engine::Registered<CinemaThemeArt> registeredCinemaThemeArt;
