#pragma once

#include "game/multiplayer/RemoteValue.h"

#include <algorithm>
#include <cstdint>
#include <limits>

/// The values of one object that the master keeps sending to the guest. The object lists them once, for both devices:
///
///     state(creep.hp, 0.f, maxHP);
///     state.Timer(creep.cooldown);
///
/// On the master, this records which values have changed. On the guest, values other than timers are overwritten with
/// the last ones from the master, limited to the given range, so that the guest's own guesses don't last. List the
/// values that change most often first.
class SharedState {
public:
    /// A message has one bit for each value, to show which ones it contains.
    static constexpr std::size_t maxValues = 31;

    /// These return true on the guest if the master has just sent the value.
    template <class T> bool operator()(T& value) {
        if (isWriting) return Write(RemoteValue(value));
        const Slot& slot = Next();
        const T* told = slot.isKnown ? std::get_if<T>(&slot.value) : nullptr;
        if (told != nullptr) value = *told;
        return told != nullptr && slot.isNews;
    }
    template <class T> bool operator()(T& value, T least, T most) {
        const bool isNews = (*this)(value);
        if (!isWriting) value = value >= least ? std::min(value, most) : least; // also replaces NaN
        return isNews;
    }
    /// Shares a place with a precision of a thousandth of a unit. Coordinates that haven't changed aren't sent.
    bool Place(glm::vec3& place);
    /// Shares a number of seconds that both devices count down themselves. It is sent when the timer restarts, and
    /// otherwise only now and then.
    void Timer(float& seconds);
    /// Returns whether the master should share values that it only sends now and then. Always false on the guest.
    bool IsSlowRound(int every = 20) const { return IsFirstRound() || (isWriting && round % every == 0); }
    /// Returns true on the master until it has shared this object once since the last `Forget`.
    bool IsFirstRound() const { return isWriting && !wasTold; }
    void Skip() { Next(); }

    bool IsWriting() const { return isWriting; }

    // For `StateStream`.
    /// Starts recording the values that follow. The changed ones are appended to `changes`.
    void BeginWriting(int newRound, RemoteValueList& changes);
    /// Returns a bit for each value that has changed.
    int EndWriting();
    void Take(int changed, const RemoteValue* values);
    void BeginReading();
    void EndReading();
    /// Forgets all values. If this device is the master, it sends them again.
    void Forget();

private:
    struct Slot {
        RemoteValue value;
        bool isKnown = false, isNews = false;
    };

    Slot& Next();
    bool Write(RemoteValue value);

    std::vector<Slot> slots;
    std::size_t next = 0;
    bool isWriting = false, wasTold = false;
    int round = 0, changedBits = 0;
    RemoteValueList* written = nullptr;
};
