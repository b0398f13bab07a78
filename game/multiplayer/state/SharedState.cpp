/*
 * Keeps one slot for each value of an object, found only by the order of the calls. On the master,
 * the calls between `BeginWriting` and `EndWriting` compare each value with its slot and collect
 * the changes. On the guest, `Take` files a message into the slots, and the same calls between
 * `BeginReading` and `EndReading` fetch the values from there.
 */
#include "game/multiplayer/state/SharedState.h"

#include <cmath>
#include <stdexcept>

static constexpr float stepsPerUnit = 1000, farthest = 30;
static constexpr float longestTimer = 1e6f;
/// A guest's timer runs out slightly early. If the master's restart arrived first, the guest would miss the shot.
static constexpr float timerLead = 0.04f;

SharedState::Slot& SharedState::Next() {
    if (next >= maxValues) throw std::length_error("this object shares too many values");
    if (next >= slots.size()) slots.resize(next + 1);
    return slots[next++];
}

// Returns false in either case, because nothing is news to the master.
bool SharedState::Write(RemoteValue value) {
    const int bit = 1 << next;
    Slot& slot = Next();
    if (slot.isKnown && slot.value == value) return false;
    slot = {std::move(value), true};
    written->push_back(slot.value);
    changedBits |= bit;
    return false;
}

bool SharedState::Place(glm::vec3& place) {
    constexpr int most = static_cast<int>(farthest * stepsPerUnit);
    bool isNews = false;
    for (float* along : {&place.x, &place.z, &place.y}) {
        // Whole steps keep tiny movements from counting as changes: 1.2346 becomes 1235 steps and
        // arrives as 1.235. A coordinate of 42 is limited to 30.
        int steps = static_cast<int>(std::lround(std::clamp(*along, -farthest, farthest) * stepsPerUnit));
        isNews |= (*this)(steps, -most, most);
        if (!isWriting) *along = static_cast<float>(steps) / stepsPerUnit;
    }
    return isNews;
}

void SharedState::Timer(float& seconds) {
    if (!isWriting) {
        float told = 0;
        if ((*this)(told, -longestTimer, longestTimer)) seconds = told - timerLead;
        return;
    }
    // Looks at the slot without using it up, as each branch below does that once. With 2.0, 1.9
    // and then 3.0 seconds, 1.9 only replaces the slot's value, while 3.0 is larger than the last
    // one and is sent as a restart.
    const float* last = next < slots.size() && slots[next].isKnown ? std::get_if<float>(&slots[next].value) : nullptr;
    if (!(std::abs(seconds) < longestTimer)) Skip(); // the timer never runs out on either device
    else if (last == nullptr || seconds > *last || IsSlowRound()) Write(seconds);
    else Next().value = seconds;
}

void SharedState::BeginWriting(int newRound, RemoteValueList& changes) {
    isWriting = true;
    round = newRound;
    written = &changes;
    next = changedBits = 0;
}

int SharedState::EndWriting() {
    wasTold = true;
    return changedBits;
}

// Needs one value for each bit set: 5 is binary 101, so two values fill slots 0 and 2, and slot 1
// stays as it was. `changed` mustn't be negative, or the shifting would never reach 0.
void SharedState::Take(int changed, const RemoteValue* values) {
    for (next = 0; changed != 0; changed >>= 1) {
        Slot& slot = Next();
        if ((changed & 1) != 0) slot = {*values++, true, true};
    }
}

void SharedState::BeginReading() {
    isWriting = false;
    next = 0;
}

void SharedState::EndReading() {
    for (Slot& slot : slots) slot.isNews = false;
}

void SharedState::Forget() {
    slots.clear();
    wasTold = false;
}
