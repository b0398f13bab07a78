/*
 * If ads are on at the start, moves this object's children into a container that ends above a
 * coloured strip. When `showAds` turns false, `OnUpdate` removes the strip and lets the container
 * fill the object again. If ads are off at the start, nothing is created, even if they are turned
 * on later.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/core/NbGameManager.h"

/// Keeps a strip at the bottom of this object free for an ad banner, until ads are removed for the player.
class ScreenController : public engine::Component {
public:
    float bannerSize = 130; ///< In pixels.
    engine::Color bannerPlacementColor{0, 0, 0, 1};

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("bannerSize", bannerSize)("bannerPlacementColor", bannerPlacementColor);
    }

    void OnStart() override {
        if (NbGameManager::showAds) SetupScreenToShowBannerAds();
    }

    void OnUpdate() override {
        if (adPlacement && !NbGameManager::showAds) OnAdsRemoved();
    }

private:
    void SetupScreenToShowBannerAds() {
        if (bannerSize == 0) bannerSize = 130;
        constexpr float gap = 20;
        // Converts pixels to canvas units and then adds the gap. With 130 pixels and a scale
        // factor of 2, the height is 65 + 20 = 85.
        const float height = bannerSize / engine::Canvas::Of(*object)->ScaleFactor() + gap;
        // Copied before the container is created, because the container becomes a child too and
        // moving children changes the list.
        const std::vector children(object->Children().begin(), object->Children().end());
        content = &engine::RectTransform::Of(*engine::SceneObject::Create("screen_content", object));
        content->Fill(0, 0, 0, height);
        for (engine::SceneObject* child : children) child->SetParent(content->object, false);

        adPlacement = engine::SceneObject::Create("ad_placement", object);
        auto& strip = engine::RectTransform::Of(*adPlacement);
        strip.SetAnchors({0, 0}, {1, 0});
        strip.SetOffsets({0, 0}, {0, height});
        adPlacement->AddComponent<engine::Image>()->color = bannerPlacementColor;
    }

    void OnAdsRemoved() {
        engine::Destroy(adPlacement);
        content->Fill();
    }

    engine::Ref<engine::RectTransform> content;
    engine::Ref<engine::SceneObject> adPlacement;
};

static const engine::Registered<ScreenController> registeredScreenController;
