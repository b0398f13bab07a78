#pragma once

#include "engine/core/Log.h"
#include "engine/core/Ref.h"

#include <algorithm>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

namespace engine {

/// A base for plain classes that subscribe to events. The subscriptions end when the object is destroyed.
class Subscriber : public Object {
public:
    std::string DebugName() const override { return TypeName(typeid(*this)); }
};

/// Calls all subscribed functions, in the order in which they subscribed. Functions that subscribe while the event is
/// being raised are called from the next time on, and those that unsubscribe are skipped at once. If a function throws,
/// the exception is logged and the remaining ones still run.
template <class... Args> class Event {
public:
    Event() = default;
    /// A copied event starts without subscriptions: they belong to the original.
    Event(const Event&) {}
    Event& operator=(const Event&) { return *this; }

    /// Calls `method` each time the event is raised. The subscription ends when its owner (a component or a
    /// `Subscriber`) is destroyed, or when you call `Unsubscribe` with the same arguments.
    template <class T, class C, class R>
    requires std::is_convertible_v<T*, C*>
    void Subscribe(T* owner, R (C::*method)(Args...)) {
        C* target = owner;
        Add(Handler(owner, method, [target, method](Args... args) { (target->*method)(args...); }));
    }
    /// Subscribes a function on behalf of `owner`. `Unsubscribe(owner)` ends all of the owner's subscriptions.
    template <class T> void Subscribe(T* owner, std::function<void(Args...)> function) {
        Add(Handler(owner, nullptr, std::move(function)));
    }
    /// Subscribes a free function. This subscription doesn't end by itself.
    void Subscribe(void (*function)(Args...)) { Add(Handler(static_cast<void*>(nullptr), function, function)); }

    /// Ends one subscription: the latest, if this handler has subscribed more than once. Does nothing if there is none.
    template <class T, class C, class R>
    requires std::is_convertible_v<T*, C*>
    void Unsubscribe(T* owner, R (C::*method)(Args...)) { RemoveLast(Handler(owner, method, {})); }
    void Unsubscribe(void (*function)(Args...)) { RemoveLast(Handler(static_cast<void*>(nullptr), function, {})); }
    /// Ends all subscriptions of an owner.
    template <class T> void Unsubscribe(T* owner) {
        Remove([address = static_cast<const void*>(owner)](const Handler& each) { return each.address == address; });
    }
    void Clear() {
        Remove([](const Handler&) { return true; });
    }

    bool HasListeners() const {
        return handlers && std::any_of(handlers->begin(), handlers->end(), [](auto& each) { return each->Alive(); });
    }

    void operator()(Args... args) const {
        const std::shared_ptr<List> snapshot = handlers; // subscribing while handlers run creates a new list
        if (!snapshot) return;
        for (const auto& handler : *snapshot) {
            if (!handler->Alive()) continue;
            try {
                handler->function(args...);
            } catch (...) {
                Log::CurrentException(handler->OwnerName());
            }
        }
    }

protected:
    /// Returns an event with the same listeners, which stays valid when this event's owner is destroyed.
    Event KeepListeners() const {
        Event same;
        same.handlers = handlers;
        return same;
    }

private:
    struct Handler {
        template <class T, class M>
        Handler(T* owner, M method, std::function<void(Args...)> function)
            : address(owner), function(std::move(function)) {
            if constexpr (std::is_convertible_v<T*, const Object*>) {
                object = const_cast<std::remove_const_t<T>*>(owner);
                owned = true;
            }
            if constexpr (!std::is_same_v<M, std::nullptr_t>) {
                static_assert(sizeof(M) <= sizeof(key));
                std::memcpy(key, &method, sizeof(M));
            }
        }
        bool Alive() const { return !removed && (!owned || object); }
        bool SameAs(const Handler& other) const {
            return address == other.address && std::memcmp(key, other.key, sizeof(key)) == 0;
        }
        std::string OwnerName() const {
            return owned && object ? "Handler of " + object->DebugName() : std::string("Event handler");
        }

        const void* address;
        Ref<Object> object;
        bool owned = false;
        bool removed = false;
        unsigned char key[16] = {};
        std::function<void(Args...)> function;
    };
    using List = std::vector<std::shared_ptr<Handler>>;

    void Add(Handler handler) {
        CopyIfInUse();
        std::erase_if(*handlers, [](const auto& each) { return !each->Alive(); });
        handlers->push_back(std::make_shared<Handler>(std::move(handler)));
    }
    template <class Test> void Remove(Test test) {
        if (!handlers) return;
        CopyIfInUse();
        std::erase_if(*handlers, [&](const auto& each) {
            if (!test(*each)) return false;
            each->removed = true; // also skips it if the event is being raised right now
            return true;
        });
    }
    void RemoveLast(const Handler& key) {
        if (!handlers) return;
        const auto last =
            std::find_if(handlers->rbegin(), handlers->rend(), [&](const auto& each) { return each->SameAs(key); });
        if (last != handlers->rend()) Remove([found = last->get()](const Handler& each) { return &each == found; });
    }
    /// Replaces the list with a copy if other code still uses it, such as an event that is being raised.
    void CopyIfInUse() {
        if (!handlers) handlers = std::make_shared<List>();
        else if (handlers.use_count() > 1) handlers = std::make_shared<List>(*handlers);
    }

    std::shared_ptr<List> handlers;
};

/// Subscribes a free function to an event for as long as the program runs. Define it outside any function, to subscribe
/// before `main`.
class PermanentSubscription {
public:
    template <class... Args>
    PermanentSubscription(Event<Args...>& event, std::type_identity_t<void (*)(Args...)> function) {
        event.Subscribe(function);
    }
};

} // namespace engine
