#pragma once

#include "engine/core/Fields.h"

/// The pages of the menu. Content and analytics hold the numbers; the order of the tabs is another one.
enum class StandardMenuPage { MainMenu, Shop, Inventory, Events, Social };

template <> struct engine::EnumNames<StandardMenuPage> {
    using Page = StandardMenuPage;
    static constexpr std::pair<Page, const char*> values[] = {{Page::MainMenu, "MainMenu"},
                                                              {Page::Shop, "Shop"},
                                                              {Page::Inventory, "Inventory"},
                                                              {Page::Events, "Events"},
                                                              {Page::Social, "Social"}};
};
