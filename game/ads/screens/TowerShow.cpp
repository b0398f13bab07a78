/*
 * Plays a small staged fight as the moving picture of a house ad. The texts and the partner's
 * picture are set once, on creation. After that, the ad's `onTime` event drives everything: it
 * moves the fight forward and decides whether the partner's panel is visible, and `Draw` paints
 * the state reached so far.
 */
#include "engine/ui/Image.h"
#include "game/ads/house/AdFightPainter.h"
#include "game/ads/house/NbAdPrefab.h"
#include "game/ui/localization/LocalizedTMPro.h"

/// A house ad that shows one of our towers at work, with its name, what it does, and a suitable partner.
class TowerShow : public engine::Graphic {
public:
    TowerShow() { touchable = false; }

    void Describe(engine::Fields& f) override {
        Graphic::Describe(f);
        f("star", star)("partner", partner)("boss", boss)("nameText", nameText)("aboutText", aboutText);
        f("partnerPanel", partnerPanel)("partnerPicture", partnerPicture)("partnerText", partnerText);
    }

    void OnCreate() override {
        // The fight can't be built in the constructor, because `star` and `partner` are only
        // filled in through `Describe`. `Draw` and `PlayUntil` use it unchecked, so they rely on
        // this having run.
        fight.emplace(star, partner);
        nameText->SetText(CardText(star, "Name"));
        aboutText->SetText(CardText(star, "Desc3"));
        partnerText->Show({"txtAdPartner", {CardText(partner, "Name")}});
        partnerPicture->SetPicture(fmt::format("Sprites/Players/Tower_{}", partner.card));
        object->GetComponentInParent<NbAdPrefab>()->onTime.Subscribe(this, &TowerShow::PlayUntil);
    }

    void Draw(const engine::Placement& placement, glm::vec2 size, const engine::Color&) override {
        // Fits the stage to the object's rectangle. Each axis has its own scale, so a rectangle of
        // other proportions stretches the picture.
        const glm::vec2 scale = size / AdFight::stageSize;
        AdFightPainter(*fight, {placement.origin, placement.right * scale.x, placement.down * scale.y}, boss).Draw();
    }

private:
    // Builds the text's tag from the card and the part, so card 7 with "Name" looks up "PIS7Name".
    static std::string CardText(const AdTower& tower, const char* part) {
        return LocalizationManager::GetTextWithTag(fmt::format("PIS{}{}", tower.card, part), {},
                                                   XMLDatabase::PlayerInfoStatic);
    }

    // `seconds` is the whole time since the ad began, not the time since the last call.
    void PlayUntil(double seconds) {
        fight->PlayUntil(seconds);
        partnerPanel->SetActive(seconds >= AdFight::partnerLands);
    }

    AdTower star, partner;
    engine::Picture boss;
    engine::Ref<LocalizedTMPro> nameText, aboutText, partnerText;
    engine::Ref<engine::SceneObject> partnerPanel;
    engine::Ref<engine::Image> partnerPicture;
    std::optional<AdFight> fight;
};

static const engine::Registered<TowerShow> registeredTowerShow;
