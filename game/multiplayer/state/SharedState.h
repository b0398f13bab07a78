#pragma once

#include "game/multiplayer/RemoteValue.h"

#include <algorithm>
#include <cstdint>
#include <limits>

/// What the master keeps telling the guest about one object. The object lists its values once, for both of them:
///
///     state(creep.hp, 0.f, maxHP);
///     state.Timer(creep.cooldown);
///
/// On the master that notes what has changed. On the guest it puts the master's values in place, within the ranges,
/// also those that haven't changed: the guest's own guesses never last. List first what changes often.
class SharedState {
public:
    static constexpr std::size_t maxValues = 31; ///< One bit each says which of them a message holds.

    /// Each answers true on the guest when the master has just said it.
    template <class T> bool operator()(T& value) {
        if (isWriting) return Write(RemoteValue(value));
        const Slot& slot = Next();
        const T* told = slot.isKnown ? std::get_if<T>(&slot.value) : nullptr;
        if (told != nullptr) value = *told;
        return told != nullptr && slot.isNews;
    }
    template <class T> bool operator()(T& value, T least, T most) {
        const bool isNews = (*this)(value);
        if (!isWriting) value = value >= least ? std::min(value, most) : least; // also what is no number
        return isNews;
    }
    /// A place, to a thousandth of a unit: a creep that walks along one axis costs three bytes.
    bool Place(glm::vec3& place);
    /// Seconds that both devices count down by themselves: told when they start anew, and else only now and then.
    void Timer(float& seconds);
    /// Whether values that are dear to make should be looked at in this round. Else `Skip` each of them.
    bool IsSlowRound(int every = 20) const { return IsFirstRound() || (isWriting && round % every == 0); }
    /// The guest has been told nothing of this object yet, or has been away.
    bool IsFirstRound() const { return isWriting && !wasTold; }
    void Skip() { Next(); }

    bool IsWriting() const { return isWriting; }

    // For the stream.
    /// The values that follow are noted; those that changed are appended.
    void BeginWriting(int newRound, RemoteValueList& changes);
    /// A bit for each value that has changed.
    int EndWriting();
    void Take(int changed, const RemoteValue* values);
    void BeginReading();
    void EndReading();
    /// The guest knows nothing: everything is told again.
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
