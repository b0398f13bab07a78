#include "engine/core/Ref.h"

#include <cxxabi.h>
#include <memory>
#include <vector>

namespace engine {
namespace {

// Slots are allocated in blocks that never move and are never freed, because a static `Ref` may be read after
// everything else has been destroyed.
struct SlotPool {
    static constexpr std::size_t blockSize = 1024;
    std::vector<RefSlot*> free;
    std::uint64_t lastSerial = 0;

    RefSlot* Take() {
        if (free.empty()) {
            auto* block = new RefSlot[blockSize];
            free.reserve(free.capacity() + blockSize);
            for (std::size_t i = blockSize; i-- > 0;) free.push_back(&block[i]);
        }
        RefSlot* slot = free.back();
        free.pop_back();
        return slot;
    }
};

SlotPool& Slots() {
    static auto* pool = new SlotPool;
    return *pool;
}

} // namespace

std::string TypeName(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    return status == 0 ? name.get() : type.name();
}

MissingObject::MissingObject(const std::type_info& type)
    : std::runtime_error("There is no " + TypeName(type) + " here (it was destroyed or never set)") {}

Object::Object() : slot(Slots().Take()), serial(++Slots().lastSerial) { *slot = {this, serial}; }

Object::~Object() { ForgetRefs(); }

void Object::ForgetRefs() {
    if (slot == nullptr) return;
    *slot = {};
    Slots().free.push_back(slot);
    slot = nullptr;
}

} // namespace engine
