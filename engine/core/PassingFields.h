#pragma once

#include "engine/core/Fields.h"

namespace engine {

/// A visitor that skips all fields and changes nothing. Derive from it and override the functions that you need.
class PassingFields : public Fields {
protected:
    bool Enter(const char* /*name*/, void* /*field*/, AssignFunction) override { return false; }
    void Leave() override {}
    void Value(bool&) override {}
    void Value(std::int64_t&) override {}
    void Value(float&) override {}
    void Value(double&) override {}
    void Value(std::string&) override {}
    void Numbers(float*, int) override {}
    void Reference(AnyRef) override {}
    void EnterElement(std::size_t) override {}
};

} // namespace engine
