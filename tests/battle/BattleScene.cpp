// Components for layouts/BattleTest.xml: towers of cards, streams of creeps, and texts that rise above them.

#include "engine/ui/Label.h"
#include "engine/world/Camera.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/fight/Stepped.h"
#include "game/battle/looks/units/UnitFrame.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/units/databases/Tower_DB.h"

using namespace TDCore;

namespace {

/// A place on the board with a tower of this card.
class CardStand : public engine::Component {
public:
    int card = 0, level = 0;
    bool isPlayer = true;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("card", card)("level", level)("isPlayer", isPlayer);
    }
    void OnCreate() override {
        engine::SceneObject* ground = engine::SceneObject::Create("Ground", object);
        // Turns the picture by a quarter so that it lies flat on the board instead of standing
        // upright.
        ground->transform.SetLocalAngles({90, 0, 0});
        auto* node = ground->AddComponent<engine::SpriteRenderer>();
        node->picture = engine::Picture("Backgrounds/node");
        node->size = {0.92f, 0.92f};

        // From here on, `object` is the new tower and no longer the stand, whose place is still
        // read through `Transform()`. The copy stays inactive until its side and level are set.
        engine::SceneObject* object = engine::InstantiateInactive(*Tower_DB::GetByPlayerInfoStaticID(card)->object);
        object->transform.SetPosition(Transform().Position());
        auto& tower = *object->GetComponent<UnitTower>();
        tower.IsPlayer = isPlayer;
        tower.level = level;
        object->SetActive(true);
        TowerManager::AddTower(tower);
        tower.animations.Play(UnitAnimation::Spawn);
    }
};

/// Spawns a creep after every interval, and goes through `kinds` in turn.
class CreepWaves : public Stepped {
public:
    CreepWaves() : Stepped(StepOrder::WaveClock) {}

    std::vector<int> kinds;
    float interval = 1, hpMultiplier = 1;
    bool isPlayer = true;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("kinds", kinds)("interval", interval)("hpMultiplier", hpMultiplier)("isPlayer", isPlayer);
    }
    void OnStep() override {
        if (!timer.Passed(interval)) return;
        // Takes the kinds in a circle: with three of them, the indexes are 0, 1, 2, 0 and so on.
        // The layout has to list at least one kind, as the index is a remainder of the list's
        // size.
        const UnitCreep* kind = Creep_DB::GetPrefab(kinds[next++ % kinds.size()]);
        engine::SceneObject* object = ObjectPoolManager::Spawn(*kind->object, {0, 0, 0});
        auto& creep = *object->GetComponent<UnitCreep>();
        // Paths are set up when the first creep needs one, since by then the scene's paths can all
        // be found.
        if (Path::OfSide(isPlayer) == nullptr) Path::Init(engine::SceneManager::FindAll<Path>());
        // The multiplier applies to the first entry of the kind's stats: 50 hit points and a
        // multiplier of 3 give 150.
        creep.SetValues(*kind, {.hp = kind->statsList[0].hp * hpMultiplier});
        // Creeps that reach the end cost no life, so a long stream of them doesn't use up the
        // side's lives.
        creep.lifeLostOnDestination = 0;
        creep.Init(0, *Path::OfSide(isPlayer));
    }

private:
    // Begins with the default interval, because the layout's value is read only after
    // construction. `OnStep` passes the current value each time.
    engine::Timer timer{interval};
    std::size_t next = 0;
};

/// Shows combat texts, such as misses and healing.
class FloatingTexts : public engine::Component {
public:
    void OnEnable() override { onTextOverlayE.Subscribe(this, &FloatingTexts::Show); }

    void OnUpdate() override {
        // The index advances only past texts that stay. After an erasure, the next text has moved
        // to the same index and would otherwise be skipped.
        for (std::size_t i = 0; i < numbers.size();) {
            Number& number = numbers[i];
            number.age += engine::Time::Delta();
            number.place.z += engine::Time::Delta() * 0.9f;
            // Fades evenly over the lifetime: at an age of 0.35 seconds the text is half
            // transparent. By its end it has risen by about 0.63 units.
            number.label->color.a = 1 - number.age / seconds;
            PutInPlace(number);
            if (number.age < seconds) {
                ++i;
                continue;
            }
            // The label's object and its entry go together, so no later frame touches a label that
            // is gone.
            engine::Destroy(number.label->object);
            numbers.erase(numbers.begin() + static_cast<std::ptrdiff_t>(i));
        }
    }

private:
    static constexpr float seconds = 0.7f;
    struct Number {
        engine::Ref<engine::Label> label;
        glm::vec3 place;
        float age = 0;
    };

    void Show(const std::string& text, const glm::vec3& place, bool isCritical,
              const std::optional<engine::Color>& color) {
        auto* label = engine::SceneObject::Create("Number", object)->AddComponent<engine::Label>();
        label->Rect().SetAnchors({0, 0}, {0, 0});
        label->Rect().SetSize({200, 60});
        label->SetText(text);
        label->SetFontSize(isCritical ? 44 : 30);
        label->SetOutline(5, engine::Color::Rgb(0x2b1d3a));
        // A critical hit has its own colour, which wins over a colour given by the caller.
        label->color = isCritical ? engine::Color::Rgb(0xffd23c) : color.value_or(engine::Color());
        // Starts a little above the given place, so that the text doesn't cover the unit's middle.
        numbers.push_back({label, place + glm::vec3(0, 0, 0.35f)});
        PutInPlace(numbers.back());
    }
    static void PutInPlace(Number& number) {
        // The place is kept in the world and projected anew in every frame, so the text stays
        // above its spot even if the camera moves.
        const glm::vec3 screen = engine::Camera::Main()->WorldToScreen(number.place);
        number.label->Transform().SetPosition({screen.x, screen.y, 0});
    }

    std::vector<Number> numbers;
};

const engine::Registered<CardStand> registeredStand;
const engine::Registered<CreepWaves> registeredWaves;
const engine::Registered<FloatingTexts> registeredTexts;

} // namespace
