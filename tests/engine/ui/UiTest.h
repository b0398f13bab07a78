#pragma once

#include "engine/scene/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/window/Window.h"
#include "tests/support/GameDriver.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>

/// A screen of 1000 x 2000 pixels, with one pixel per unit.
struct UiTest : testing::Test {
    UiTest() { engine::Window::SetSize({1000, 2000}); }

    void Write(const std::string& name, std::string xml) {
        TextAssets::Add({{fmt::format("layouts/{}.xml", name), std::move(xml)}});
    }

    /// Puts these elements onto a canvas and plays a frame.
    engine::SceneObject& Show(const std::string& xml) {
        engine::Layout::ForgetTemplates();
        Write("Test", R"(<object name="Test"><Canvas referenceSize="1000,2000"/>)" + xml + "</object>");
        for (const std::string& mistake : engine::Layout::Check("Test")) ADD_FAILURE() << mistake;
        screen = engine::Instantiate(engine::Layout::Template("Test"));
        game.PlayFrames();
        return *screen;
    }
    engine::SceneObject& At(std::string_view name) const {
        engine::SceneObject* found = screen->FindDeep(name);
        if (found == nullptr) throw std::runtime_error("There is no " + std::string(name));
        return *found;
    }
    template <class T> T& Get(std::string_view name) const { return *At(name).GetComponent<T>(); }

    /// Returns the object's rectangle on the screen as "x,y WIDTHxHEIGHT", with y pointing up.
    std::string Place(std::string_view name) const {
        const engine::Rect rect = engine::RectTransform::Of(At(name)).ScreenRect();
        return fmt::format("{:g},{:g} {:g}x{:g}", rect.min.x, rect.min.y, rect.Size().x, rect.Size().y);
    }
    /// Returns the object's centre in window pixels, with y pointing down, as the driver expects it.
    glm::vec2 CenterOf(std::string_view name) const {
        const glm::vec2 center = Get<engine::RectTransform>(name).ScreenRect().Center();
        return {center.x, static_cast<float>(engine::Window::Size().y) - center.y};
    }

    GameDriver game;
    engine::SceneObject* screen = nullptr;
};
