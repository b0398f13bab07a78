/*
 * Draws the UI below a canvas and finds the object at a point, using a tree of nodes that mirrors
 * the scene objects. The nodes hold plain pointers to components, so `Prepare`, `Draw` and
 * `ObjectAt` each begin with `Refresh`, which updates the parts whose tree version changed. On the
 * way down, an `Around` collects the transparency, clipping and touch settings of groups and
 * masks. It is passed by value, so what one child enters doesn't affect its siblings.
 */
#include "engine/ui/CanvasContent.h"

#include "engine/core/Log.h"
#include "engine/drawing/PictureDrawing.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/widgets/Control.h"
#include "engine/world/Drawable.h"

namespace engine {
namespace {

constexpr float bleed = 48; // how far outlines and shadows may extend beyond an edge, in units

bool IsOn(const Component* component) { return component != nullptr && component->IsActive(); }

} // namespace

/// The combined effect of the groups and masks above an object.
struct CanvasContent::Around {
    Rect visible; ///< In screen coordinates.
    float screenHeight, scale;
    float alpha = 1;
    bool takesTouches = true;

    void Enter(const CanvasGroup* group) {
        if (!IsOn(group)) return;
        // A group of 0.4 below one of 0.5 gives 0.2, or 0.4 if it ignores its parents.
        alpha = group->alpha * (group->ignoreParents ? 1 : alpha);
        takesTouches = group->blocksPointer && (group->ignoreParents || takesTouches);
    }
    void Enter(const RectMask* mask) {
        if (!IsOn(mask)) return;
        const Margins& margin = mask->margin;
        const Rect own = RectTransform::Of(mask->Owner()).ScreenRect();
        // Negative insets widen the mask's rectangle by its margins, which are in units and need
        // the scale: 10 units at scale 0.5 are 5 pixels.
        visible = visible.Intersection(
            own.Inset(-margin.left * scale, -margin.top * scale, -margin.right * scale, -margin.bottom * scale));
    }
    bool ShowsAnything() const { return visible.Size().x > 0 && visible.Size().y > 0; }
    void PushClip() const {
        // Flips y, because the clip is measured from the top: on a screen 1000 high, a visible
        // range from 700 to 900 becomes a clip at 100 with height 200.
        Painter::PushClip({visible.min.x, screenHeight - visible.max.y, visible.Size().x, visible.Size().y});
    }
};

struct CanvasContent::Node {
    // Starting one version behind makes the first `Refresh` do its work, even if the subtraction
    // wraps around.
    explicit Node(SceneObject& object)
        : object(&object), seenTree(object.TreeVersion() - 1), place(object.transform.Version()) {}

    void Refresh() {
        // This skips the children too, so it relies on a change anywhere below also changing this
        // object's version.
        if (seenTree == object->TreeVersion()) return;
        seenTree = object->TreeVersion();
        isOn = object->IsActiveSelf();
        if (!isOn) return; // children are refreshed when the object is active again
        FindComponents();
        MatchChildren();
        needsVisits = group != nullptr || !drawables.empty();
        for (Node& child : children) {
            child.Refresh();
            needsVisits |= child.isOn && child.needsVisits;
        }
    }

    void Prepare(std::vector<Ref<CanvasGroup>>& changedGroups) const {
        if (!isOn || !needsVisits) return;
        for (Drawable* drawable : drawables) drawable->isPartOfCanvas = true;
        // Stores the current setting and compares the previous one, so a group is reported once
        // per change.
        if (IsOn(group) && std::exchange(group->toldInteractable, group->interactable) != group->interactable)
            changedGroups.emplace_back(group);
        for (const Node& child : children) child.Prepare(changedGroups);
    }

    void Draw(Around around) {
        around.Enter(group);
        // An invisible branch must still be visited if it contains a group, which may ignore its
        // parents' transparency, or a drawable, which is drawn whatever the alpha is.
        if (around.alpha <= 0 && !needsVisits) return;
        if (!graphics.empty() && around.alpha > 0) DrawGraphics(around);
        for (Drawable* drawable : drawables)
            if (drawable->IsActive()) drawable->DrawSafely(View::OfScreen());
        // The mask doesn't clip the graphic on its own object, which may have a frame or a shadow.
        around.Enter(mask);
        if (!around.ShowsAnything()) return;
        const bool clips = IsOn(mask);
        if (clips) around.PushClip();
        // Later children are drawn over earlier ones. A canvas with its own order is left out
        // here, as it is drawn separately.
        for (Node& child : children)
            if (child.BelongsToParent()) child.Draw(around);
        if (clips) Painter::PopClip();
    }

    // Searches in the reverse order of `Draw`, so that the object on top is found first: the last
    // child before the others, and the children before their parent.
    SceneObject* ObjectAt(glm::vec2 point, Around around) const {
        around.Enter(group);
        around.Enter(mask);
        // Outside the mask the count starts at 0, which skips the children. The object's own
        // graphics are still tested, as the mask doesn't clip them either.
        for (std::size_t i = IsOn(mask) && !around.visible.Contains(point) ? 0 : children.size(); i-- > 0;)
            if (SceneObject* found = children[i].BelongsToParent() ? children[i].ObjectAt(point, around) : nullptr)
                return found;
        for (const Graphic* graphic : graphics)
            if (around.takesTouches && graphic->IsActive() && graphic->touchable && graphic->TakesTouch(point))
                return object.Get();
        return nullptr;
    }

private:
    bool BelongsToParent() const { return isOn && (canvas == nullptr || (canvas->IsActive() && !canvas->ownOrder)); }

    void FindComponents() {
        graphics.clear();
        drawables.clear();
        for (Component* component : object->Components()) {
            if (auto* graphic = detail::CastComponent<Graphic>(component)) graphics.push_back(graphic);
            if (auto* drawable = detail::CastComponent<Drawable>(component)) drawables.push_back(drawable);
        }
        rect = object->GetComponent<RectTransform>();
        group = object->GetComponent<CanvasGroup>();
        mask = object->GetComponent<RectMask>();
        canvas = object->GetComponent<Canvas>();
    }

    /// Children that still exist keep their nodes.
    void MatchChildren() {
        // Drops nodes whose object was destroyed or now has another parent.
        std::erase_if(children, [&](const Node& child) { return !child.object || child.object->Parent() != object; });
        const auto now = object->Children();
        for (std::size_t i = 0; i < now.size(); ++i) {
            const auto here = children.begin() + static_cast<std::ptrdiff_t>(i);
            // Everything before `here` is already in place. If the nodes are A, B, C and the
            // children are now C, A, B, the first swap gives C, B, A and the second C, A, B.
            const auto found =
                std::find_if(here, children.end(), [&](const Node& each) { return each.object == now[i]; });
            if (found == children.end()) children.emplace(here, *now[i]);
            else if (found != here) std::iter_swap(here, found);
        }
    }

    void DrawGraphics(const Around& around) {
        const engine::Transform& transform = rect->Transform();
        const Rect local = rect->LocalRect();
        const glm::mat4& matrix = transform.Matrix();
        // The first two are the screen vectors of one unit along the object's own axes, so they
        // contain its rotation and scale.
        const glm::vec2 right(matrix[0]), up(matrix[1]), origin(matrix[3]), half = local.Size() / 2.0f;
        const glm::vec2 middle = origin + right * local.Center().x + up * local.Center().y;
        // Half the size of the upright box around the rotated rectangle. For 100 x 40 units turned
        // by 90 degrees at scale 1, that is 20 x 50, plus the bleed on both axes.
        const glm::vec2 reach = glm::abs(right * half.x) + glm::abs(up * half.y) + bleed * around.scale;
        if (!Rect{middle - reach, middle + reach}.Overlaps(around.visible)) return;

        const glm::vec2 corner = origin + right * local.min.x + up * local.max.y;
        // The placement starts at the top left corner and its y axis points down, so every y is
        // flipped, and the second axis is `up` reversed.
        Placement placement{{corner.x, around.screenHeight - corner.y}, {right.x, -right.y}, {-up.x, up.y}};
        // Objects that stand still are aligned to whole pixels and look sharp. Slowly moving ones would jitter.
        if (place == transform.Version()) placement = placement.OnWholePixels(local.Size());
        place = transform.Version();
        for (Graphic* graphic : graphics) {
            const float alpha = graphic->color.a * around.alpha;
            // Caught for each graphic, so that the others are still drawn and the nodes above
            // reach their `PopClip`.
            try {
                if (alpha > 0 && graphic->IsActive())
                    graphic->Draw(placement, local.Size(), graphic->color.WithAlpha(alpha));
            } catch (...) {
                Log::CurrentException(graphic->DebugName() + " drawing");
            }
        }
    }

    Ref<SceneObject> object;
    unsigned seenTree;
    std::uint64_t place; // version of the transform when it was last drawn
    bool isOn = false;
    bool needsVisits = false; // whether this node or one below it has a group or a drawable
    std::vector<Graphic*> graphics;
    std::vector<Drawable*> drawables; // such as particles
    const RectTransform* rect = nullptr;
    CanvasGroup* group = nullptr;
    const RectMask* mask = nullptr;
    const Canvas* canvas = nullptr;
    std::vector<Node> children;
};

CanvasContent::CanvasContent(Canvas& canvas) : canvas(&canvas), root(std::make_unique<Node>(canvas.Owner())) {}
CanvasContent::~CanvasContent() = default;

bool CanvasContent::Refresh() {
    // A lower canvas without an order of its own is drawn by the nodes of the canvas above it, and
    // would otherwise appear twice.
    if (!canvas->IsShown() || (!canvas->ownOrder && !canvas->IsRoot())) return false;
    root->Refresh();
    return true;
}

// Collects the groups and masks above the canvas, which still apply to a canvas that is drawn
// separately.
CanvasContent::Around CanvasContent::AroundRoot() const {
    const glm::vec2 screen = Painter::Size();
    Around around{{{0, 0}, screen}, screen.y, canvas->ScaleFactor()};
    const auto enter = [&](const auto& self, const SceneObject* object) -> void {
        if (object == nullptr) return;
        // Goes up before entering anything, so the topmost object comes first. The order matters,
        // because a group that ignores its parents discards what was entered before it.
        self(self, object->Parent());
        around.Enter(object->GetComponent<CanvasGroup>());
        around.Enter(object->GetComponent<RectMask>());
    };
    // Starts at the parent, since the root node enters the canvas's own group and mask.
    enter(enter, canvas->Owner().Parent());
    return around;
}

void CanvasContent::Prepare() {
    if (!Refresh()) return;
    std::vector<Ref<CanvasGroup>> changedGroups;
    root->Prepare(changedGroups);
    // Runs after the walk over the nodes has ended. Groups that were destroyed in the meantime are
    // skipped.
    for (const Ref<CanvasGroup>& group : changedGroups)
        if (group)
            for (Control* control : group->Owner().GetComponentsInChildren<Control>()) control->RefreshLook();
}

void CanvasContent::Draw() {
    if (!Refresh()) return;
    const Around around = AroundRoot();
    around.PushClip();
    root->Draw(around);
    Painter::PopClip();
}

SceneObject* CanvasContent::ObjectAt(glm::vec2 point) {
    if (!Refresh()) return nullptr;
    const Around around = AroundRoot();
    // The root node doesn't test its own graphics against the masks above a lower canvas, so the
    // point is checked here.
    return canvas->IsRoot() || around.visible.Contains(point) ? root->ObjectAt(point, around) : nullptr;
}

} // namespace engine
