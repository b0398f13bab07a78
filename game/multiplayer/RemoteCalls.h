#pragma once

#include <initializer_list>
#include <string_view>

namespace TDCore {
class Unit;
}

/// Calls that reach the same unit on both devices of a match. Without a match over the network nobody is called.
class RemoteCalls {
public:
    static void ToAll(TDCore::Unit& /*unit*/, std::string_view /*call*/, std::initializer_list<int> /*arguments*/) {}
    /// What a unit is called on the other device; 0 without a network.
    static int IdOf(const TDCore::Unit& /*unit*/) { return 0; }
    static TDCore::Unit* Find(int /*id*/) { return nullptr; }
};
