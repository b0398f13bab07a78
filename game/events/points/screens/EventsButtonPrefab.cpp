#include "engine/scene/Layout.h"
#include "engine/world/ParticleSystem.h"
#include "game/events/points/PointEventInfoHandler.h"

/// Shows an effect on the events tab when the player has brought points from a match, unless all rewards are reached.
class EventsButtonPrefab : public engine::Component {
public:
    void OnStart() override {
        const auto event = PointEventInfoHandler::Active();
        if (!event || event->Points() <= event->LastPoints()) return;
        event->SetLastPoints(event->Points());
        if (event->HasCompletedEvent()) return;

        const std::string layout = event->LayoutOf("EventCollectParticlePrefab", "events/PointsCollected");
        engine::SceneObject& effect = *engine::Instantiate(engine::Layout::Template(layout), object);
        for (engine::ParticleSystem* particles : effect.GetComponentsInChildren<engine::ParticleSystem>())
            if (particles->object->name == "Points") particles->picture = event->IconSprite();
    }
};

static const engine::Registered<EventsButtonPrefab> registeredEventsButtonPrefab;
