#include "engine/values/Gradient.h"
#include "engine/world/SpriteRenderer.h"
#include "engine/world/WorldText.h"
#include "game/battle/board/BuildPlatform.h"
#include "game/battle/looks/StateVisuals.h"

#include <algorithm>

namespace TDCore {

using engine::Ref;
using engine::SpriteRenderer;

/// The pictures of a tower's sign: rays behind it, a ring that fills, a badge, a number, and links.
class TowerSignParts : public engine::Component {
public:
    Ref<SpriteRenderer> rays, track, fill, badge, counter;
    Ref<engine::WorldText> number;
    Ref<engine::SceneObject> corner;
    Ref<engine::SceneObject> links, wishes; ///< Each has a child for every `NodeDirection`, in that order.
    engine::Gradient fillColour, shimmer;
    engine::Color litColour, blazingColour;
    SimpleVisuals<TowerSign::State> moodLooks;  ///< Pictures that are only shown in some states.
    SimpleVisuals<TowerSign::Badge> badgeLooks; ///< Pictures that are only shown with some badges.

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("moodLooks", moodLooks)("badgeLooks", badgeLooks);
        f("rays", rays)("track", track)("fill", fill)("badge", badge)("counter", counter)("number", number);
        f("corner", corner)("links", links)("wishes", wishes)("shimmer", shimmer)("fillColour", fillColour)(
            "litColour", litColour)("blazingColour", blazingColour);
    }

    void Show(const TowerSign& sign) {
        using State = TowerSign::State;
        if (sign.state > shown.state || sign.count > shown.count || sign.badge != shown.badge) pulse = 1;
        if (sign.count != shown.count || isNew) ShowCount(sign.count);
        if (sign.badge != shown.badge || sign.state != shown.state || isNew) ShowBadge(sign);
        if (sign.links != shown.links || isNew) ShowDirections(*links, sign.links);
        if (sign.wishes != shown.wishes || isNew) ShowDirections(*wishes, sign.wishes);
        shown = sign;
        isNew = false;
        // If there is a number in the right corner, the badge moves to the left one.
        badge->Transform().SetLocalPosition({sign.count ? -2 * corner->transform.LocalPosition().x : 0, 0, 0});

        pulse = std::max(pulse - engine::Time::Delta() / pulseSeconds, 0.0f);
        corner->transform.SetLocalScale(1 + 0.5f * pulse * pulse);
        ShowProgress(sign.progress);
        if (sign.countShimmers) number->color = shimmer.At(PartOfShimmer());
        rays->SetEnabled(sign.state >= State::Lit);
        if (sign.state < State::Lit) return;
        const bool blazes = sign.state == State::Blazing;
        rays->color = blazes ? blazingColour : litColour;
        rays->Transform().Turn({0, 0, 1}, (blazes ? 150.0f : 45.0f) * engine::Time::Delta());
        rays->Transform().SetLocalScale((blazes ? 1.12f : 1) + 0.4f * pulse * pulse);
    }

private:
    static constexpr float pulseSeconds = 0.35f;
    static constexpr double shimmerSeconds = 5; ///< Seconds in which the colour crosses the gradient once.
    static constexpr float fillsPerSecond = 3;  ///< Limits how fast the ring follows a value that jumps.

    /// Returns a value that rises from 0 to 1 and falls again.
    static float PartOfShimmer() {
        const double turns = engine::Time::Now() / (2 * shimmerSeconds);
        return static_cast<float>(1 - std::abs(2 * (turns - std::floor(turns)) - 1));
    }

    void ShowCount(std::optional<int> count) {
        counter->object->SetActive(count.has_value());
        number->text = std::to_string(count.value_or(0));
    }

    void ShowBadge(const TowerSign& sign) {
        moodLooks.SetVisualState(sign.state >= TowerSign::State::Lit ? TowerSign::State::Lit : TowerSign::State::Plain);
        badgeLooks.SetVisualState(TowerSign::Badge::None);
        badgeLooks.SetVisualState(sign.badge);
        const bool sleeps = sign.state == TowerSign::State::Asleep;
        badge->SetEnabled(sleeps || sign.badge != TowerSign::Badge::None);
        if (badge->IsEnabled())
            badge->picture =
                engine::Picture(fmt::format("Pictures/Sign/{}", sleeps ? "Asleep" : engine::NameOf(sign.badge)));
    }

    static void ShowDirections(engine::SceneObject& around, unsigned directions) {
        around.SetActive(directions != 0);
        around.transform.SetRotation({1, 0, 0, 0}); // they are aligned with the board, however the tower is turned
        for (std::size_t i = 0; i < BuildPlatform::directions.size(); ++i)
            around.Child(i)->SetActive((directions >> i & 1) != 0);
    }

    void ShowProgress(std::optional<float> progress) {
        track->SetEnabled(progress.has_value());
        fill->SetEnabled(progress.has_value());
        const float wanted = std::clamp(progress.value_or(0), 0.0f, 1.0f),
                    most = fillsPerSecond * engine::Time::Delta();
        fill->fillAmount += std::clamp(wanted - fill->fillAmount, -most, most);
        if (progress) fill->color = fillColour.At(fill->fillAmount);
    }

    TowerSign shown;
    bool isNew = true;
    float pulse = 0; ///< Falls from 1 to 0 after the sign has improved or its badge has changed.
};

/// Displays the sign of the tower that this object belongs to. Many towers never have one, so the pictures are only
/// created when they are needed.
class TowerSignDisplay : public engine::Component {
public:
    engine::TemplateName look;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("look", look);
    }

    void OnCreate() override { tower = object->GetComponentInParent<UnitTower>(); }

    void OnLateUpdate() override {
        if (!tower) return;
        const TowerSign& sign = tower->scripts.sign;
        if (!parts && sign != TowerSign()) parts = engine::Instantiate(*look, object)->GetComponent<TowerSignParts>();
        if (parts) parts->Show(sign);
    }

private:
    Ref<UnitTower> tower;
    Ref<TowerSignParts> parts;
};

static const engine::Registered<TowerSignParts> registeredParts;
static const engine::Registered<TowerSignDisplay> registeredDisplay;

} // namespace TDCore
