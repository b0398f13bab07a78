/*
 * Hands out copies of templates and takes them back for reuse, with a pool for each template. A
 * pooled object carries a Ticket that names its pool and counts its uses; the count lets a delayed
 * return notice that the object has since gone back and out again. Delayed returns wait in a list
 * that OnStep counts down: an object is first hidden, then parked a second later. A manager has to
 * exist before the first pooled Spawn or delayed Unspawn, which use the instance without checking
 * for one.
 */
#include "game/battle/units/ObjectPoolManager.h"

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "engine/world/ParticleSystem.h"
#include "game/battle/units/stats/Rounding.h"

using engine::Ref;
using engine::SceneObject;

static const engine::Registered<ObjectPoolManager> registeredObjectPoolManager;

namespace {
constexpr float secondsOutOfSight = 1; // lets other code release a hidden object before it is reused
// A larger request is ignored as a whole, not cut down to this number.
constexpr int maxPreparedObjects = 1000;
constexpr int firstCount = 2;

// The small subtraction absorbs float error before rounding up. At a step of 0.02, one second
// stays 50 steps even if the division gives 50.00001, while 0.11 seconds become 6.
int StepsOf(float seconds) { return Rounding::ToInt(std::ceil(seconds / engine::Time::FixedStep() - 0.001f)); }
} // namespace

/// Marks a pooled object, and keeps track of its uses.
class ObjectPoolManager::Ticket : public engine::Component {
public:
    Ref<ObjectPoolManager> manager;
    Pool* pool = nullptr; ///< Only valid while `manager` is.
    unsigned use = 0;
    bool idle = true;
};

/// The objects of one template.
class ObjectPoolManager::Pool {
public:
    Pool(ObjectPoolManager& manager, const SceneObject& prefab)
        : prefab(&prefab), manager(manager), shelf(SceneObject::Create(prefab.name, manager.object)) {}
    const Ref<const SceneObject> prefab;

    void MatchObjectCount(int count) {
        if (count > maxPreparedObjects) return;
        ForgetDestroyed();
        while (static_cast<int>(all.size()) < count) Park(Make());
    }

    SceneObject* Take(const glm::vec3& position, const glm::quat& rotation) {
        // Parked objects may have been destroyed meanwhile, so empty references are skipped until
        // a live one turns up.
        SceneObject* object = nullptr;
        while (object == nullptr && firstIdle < idle.size()) object = idle[firstIdle++].Get();
        if (object == nullptr) object = Make();

        Ticket& ticket = *object->GetComponent<Ticket>();
        ticket.idle = false;
        ++ticket.use;
        object->SetParent(nullptr, false);
        object->transform.SetLocalPosition(position);
        object->transform.SetLocalRotation(rotation);
        object->transform.SetLocalScale(prefab->transform.LocalScale()); // an earlier use may have changed it
        // Activated last, so that OnEnable already sees the final place and scale.
        object->SetActive(true);
        return object;
    }

    void Park(SceneObject* object) {
        object->SetParent(shelf.Get(), false);
        // With 10 entries of which 6 are used up, those 6 are cut and 4 stay. Waiting until more
        // than half are used up keeps the moving of entries cheap on average.
        if (firstIdle > idle.size() / 2) { // reuse the gap at the front instead of growing
            idle.erase(idle.begin(), idle.begin() + static_cast<std::ptrdiff_t>(firstIdle));
            firstIdle = 0;
        }
        idle.push_back(object);
    }

    void Clear() {
        // This includes objects that are still in use, not just the parked ones.
        for (const auto& object : all) engine::Destroy(object);
        engine::Destroy(shelf);
    }

private:
    SceneObject* Make() {
        SceneObject* object = engine::InstantiateInactive(*prefab, shelf.Get());
        Ticket& ticket = *object->AddComponent<Ticket>();
        ticket.manager = &manager;
        ticket.pool = this;
        if (all.size() == all.capacity()) ForgetDestroyed();
        all.emplace_back(object);
        return object;
    }
    void ForgetDestroyed() {
        std::erase_if(all, [](const auto& object) { return !object; });
    }

    ObjectPoolManager& manager;
    /// The parent of idle objects. Each pool has its own, because removing a child takes longer the more there are.
    const Ref<SceneObject> shelf;
    std::vector<Ref<SceneObject>> all;
    std::vector<Ref<SceneObject>> idle; // the object that has waited longest is used first
    std::size_t firstIdle = 0;
};

ObjectPoolManager::ObjectPoolManager() : SceneSingleton(TDCore::StepOrder::PoolReturns) {}
ObjectPoolManager::~ObjectPoolManager() = default;

void ObjectPoolManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("showUninitiatedPoolWarning", showUninitiatedPoolWarning);
}

void ObjectPoolManager::OnCreate() {
    if (!Available()) SceneSingleton::OnCreate();
    else if (Instance() != this)
        engine::Log::Error("Error, there are multiple instance of ObjectPoolManager in the scene");
}

void ObjectPoolManager::Init() {
    if (Available()) return;
    // A manager in the scene whose OnCreate hasn't run yet is set up now, instead of adding a
    // second one.
    if (ObjectPoolManager* waiting = engine::SceneManager::FindFirst<ObjectPoolManager>()) waiting->OnCreate();
    else SceneObject::Create("ObjectPoolManager")->AddComponent<ObjectPoolManager>();
}

ObjectPoolManager::Pool& ObjectPoolManager::PoolOf(const SceneObject& obj, bool isPreparing) {
    Pool*& pool = poolByTemplate[&obj];
    // The key is an address, which a new template may take over once the old one is destroyed. The
    // pool's reference then no longer matches and a new pool replaces the entry. The old pool
    // stays in poolList, because the tickets of its objects still point to it.
    if (pool != nullptr && pool->prefab == &obj) return *pool;
    if (!isPreparing && showUninitiatedPoolWarning)
        engine::Log::Warning("ObjectPoolManager: trying to spawn uninitiated object ({}), creating new pool", obj.name);
    pool = poolList.emplace_back(std::make_unique<Pool>(*this, obj)).get();
    if (!isPreparing) pool->MatchObjectCount(firstCount);
    return *pool;
}

SceneObject* ObjectPoolManager::Spawn(const SceneObject& obj, const glm::vec3& position, const glm::quat& rotation,
                                      float activeDuration) {
    SceneObject* object;
    if (disablePooling) {
        object = engine::InstantiateInactive(obj);
        object->transform.SetLocalPosition(position);
        object->transform.SetLocalRotation(rotation);
        object->SetActive(true);
    } else {
        object = Instance()->PoolOf(obj, false).Take(position, rotation);
    }
    if (activeDuration > 0) Unspawn(object, activeDuration);
    return object;
}

void ObjectPoolManager::Unspawn(SceneObject* object) {
    if (Available() && object != nullptr && !object->IsDestroyed()) Instance()->Return(*object);
}

void ObjectPoolManager::Return(SceneObject& object) {
    Ticket* ticket = object.GetComponent<Ticket>();
    if (disablePooling || ticket == nullptr || ticket->manager != this) return engine::Destroy(&object);
    if (ticket->idle) return;
    // Set before hiding, because OnDisable may call Unspawn for the same object, which must then
    // find nothing to do.
    ticket->idle = true;
    object.SetActive(false);
    if (!object.IsDestroyed()) ticket->pool->Park(&object);
}

void ObjectPoolManager::Unspawn(SceneObject* object, float delay) {
    if (object == nullptr || object->IsDestroyed()) return;
    const auto* particles = object->GetComponent<engine::ParticleSystem>();
    if (particles != nullptr && !particles->onStopped.bindings.empty()) return;
    const Ticket* ticket = object->GetComponent<Ticket>();
    const unsigned use = ticket != nullptr ? ticket->use : 0;
    // Without pooling the object counts as hidden from the start, so it is destroyed as soon as
    // the delay is over.
    Instance()->returns.push_back({StepsOf(delay), object, use, disablePooling});
}

bool ObjectPoolManager::IsStillInUse(const TimedReturn& timed) {
    if (!timed.object) return false;
    const Ticket* ticket = timed.object->GetComponent<Ticket>();
    return ticket == nullptr || (!ticket->idle && ticket->use == timed.use);
}

void ObjectPoolManager::OnStep() {
    for (std::size_t i = 0; i < returns.size(); ++i) { // deactivating an object may add others to this list
        if (--returns[i].stepsLeft > 0) continue;
        // Copied and cleared first, since the calls below may grow the list and move its entries.
        // Entries that stay cleared are dropped after the loop.
        const TimedReturn timed = returns[i];
        returns[i].object = nullptr;
        if (!IsStillInUse(timed)) continue;
        if (timed.hidden) {
            Return(*timed.object);
            continue;
        }
        // The ticket isn't idle during this extra second, so Take can't hand the object out. The
        // entry is written before the object is hidden, because hiding may move the list.
        returns[i] = {StepsOf(secondsOutOfSight), timed.object, timed.use, true};
        timed.object->SetActive(false);
    }
    std::erase_if(returns, [](const TimedReturn& timed) { return !timed.object; });
}

void ObjectPoolManager::New(const SceneObject& obj, int count) {
    Init();
    if (!disablePooling) Instance()->PoolOf(obj, true).MatchObjectCount(count);
}

void ObjectPoolManager::ClearAll() {
    if (!Available()) return;
    for (const auto& pool : Instance()->poolList) pool->Clear();
    Instance()->poolList.clear();
    Instance()->poolByTemplate.clear();
}
