/*
 * Fades to a colour, loads a scene and fades back in, in one coroutine on an object of its own.
 * `To` builds that object from a canvas, an image and this component, then starts `Run`. The
 * static `running` leads a later call to the fade in progress.
 */
#include "engine/ui/ScreenFade.h"

#include "engine/scene/Scene.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Motions.h"

namespace engine {

Ref<ScreenFade> ScreenFade::running;

void ScreenFade::To(const std::string& scene, const Color& color, float speed) {
    // An unknown scene throws here, before a running fade is touched.
    if (!SceneManager::Exists(scene)) throw std::invalid_argument("There is no scene '" + scene + "'");
    float covered = 0;
    if (running) {
        // The new cover starts at the opacity of the old one, so the screen doesn't flash when the
        // fade is replaced.
        covered = running->GetComponent<Image>()->color.a;
        Destroy(running->object);
    }
    SceneObject* object = SceneObject::Create("ScreenFade");
    SceneManager::Keep(*object);
    object->AddComponent<Canvas>()->order = 10000; // above almost everything
    object->AddComponent<Image>()->color = color.WithAlpha(covered);
    running = object->AddComponent<ScreenFade>();
    running->StartRoutine(running->Run(scene, 1 / speed));
}

Routine ScreenFade::Run(std::string scene, float seconds) {
    Image& cover = *GetComponent<Image>();
    // Only the missing opacity takes time: at speed 2, a fade that starts at 0.6 covers the rest
    // in 0.5 * 0.4 = 0.2 seconds.
    const Tween covering = Tween::Start(this, AlphaTo(cover, 1, seconds * (1 - cover.color.a)).With(Ease::Linear));
    co_await Until([covering] { return !covering.IsActive(); });

    const auto load = SceneManager::LoadInBackground(scene);
    const auto isLoaded = [load] { return load->IsDone(); };
    co_await Until(isLoaded);
    co_await NextFrame(); // the first frame of a scene is a long one

    const Tween uncovering = Tween::Start(this, AlphaTo(cover, 0, seconds).With(Ease::Linear));
    co_await Until([uncovering] { return !uncovering.IsActive(); });
    Destroy(object);
}

} // namespace engine
