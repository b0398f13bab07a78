/*
 * Runs animators from state files held in memory and checks the fields they animate, the states
 * they choose and the events they call. Make builds a figure with a child named Body, starts the
 * animator and returns it; a test then sets triggers, flags or numbers and advances time with
 * Loop::Step. Events reach the Speaker on the same object, whose words the test collects with
 * Said.
 */
#include "engine/animation/Animator.h"
#include "engine/scene/Loop.h"
#include "engine/world/SpriteRenderer.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

/// Records the calls that animations make.
class Speaker : public Component {
public:
    std::string said;
    std::function<void()> inSay;
    void Describe(Fields& f) override {
        Component::Describe(f);
        // Makes the method known by name, which is how call="Say" in a state file finds it.
        f.Method("Say", this, &Speaker::Say);
    }
    void Say(const std::string& word) {
        said += word + " ";
        if (inSay) inSay();
    }
};

class Animators : public testing::Test {
protected:
    // The object is inactive while the animator is added, so that the animator has its states
    // before it becomes active. The step of length 0 then lets it start without using up time. The
    // state file must be registered before that.
    Animator& Make(const char* states, std::map<std::string, std::string> moreFiles = {}) {
        moreFiles["animations/Figure.xml"] = states;
        TextAssets::Add(std::move(moreFiles));
        object = SceneObject::Create("Figure");
        body = SceneObject::Create("Body", object);
        sprite = body->AddComponent<SpriteRenderer>();
        speaker = object->AddComponent<Speaker>();
        object->SetActive(false);
        Animator& animator = *object->AddComponent<Animator>();
        animator.states = "Figure";
        object->SetActive(true);
        Loop::Step(0);
        return animator;
    }
    // Empties the record as well, so each check sees only the words spoken since the one before.
    std::string Said() { return std::exchange(speaker->said, ""); }

    SceneObject* object = nullptr;
    SceneObject* body = nullptr;
    SpriteRenderer* sprite = nullptr;
    Speaker* speaker = nullptr;
};

} // namespace

TEST_F(Animators, AnimateFieldsAndRestoreThem) {
    Animator& animator = Make(R"(<animator>
        <state name="Idle"/>
        <state name="Hit" next="Idle" length="1">
            <move path="Body" keys="0 0 0 0, 1 2 0 0" ease="Linear"/>
            <scale keys="0 1, 1 3" ease="Linear"/>
            <color path="Body" keys="0 #ff0000, 1 #0000ff" ease="Linear"/>
            <picture path="Body" keys="0 one, 0.5 two"/>
            <flipX path="Body" keys="0 0, 0.2 1"/>
        </state>
        <go on="Hit" to="Hit"/>
    </animator>)");
    body->transform.SetLocalPosition({5, 5, 5});
    object->transform.SetLocalScale(2);
    sprite->picture = Picture("rest");

    animator.SetTrigger("Hit");
    // A quarter of the way, the move adds 0.5 to the resting 5, the scale multiplies the resting 2
    // by 1.5, and the colour replaces the old one. Pictures and flips don't blend: they keep the
    // last key reached.
    Loop::Step(0.25);
    EXPECT_EQ(body->transform.LocalPosition(), glm::vec3(5.5f, 5, 5));
    EXPECT_EQ(object->transform.LocalScale(), glm::vec3(3));
    EXPECT_EQ(sprite->color, (Color{0.75f, 0, 0.25f, 1}));
    EXPECT_EQ(sprite->picture.Name(), "one");
    EXPECT_TRUE(sprite->flipX);
    Loop::Step(0.25);
    EXPECT_EQ(sprite->picture.Name(), "two");
    EXPECT_FLOAT_EQ(animator.Part(), 0.5f);

    // Passes the length of 1, so Idle takes over, and what Hit animated must return to the values
    // set before the trigger.
    Loop::Step(0.6);
    EXPECT_EQ(animator.State(), "Idle");
    EXPECT_EQ(body->transform.LocalPosition(), glm::vec3(5));
    EXPECT_EQ(object->transform.LocalScale(), glm::vec3(2));
    EXPECT_EQ(sprite->color, Color());
    EXPECT_EQ(sprite->picture.Name(), "rest");
    EXPECT_FALSE(sprite->flipX);
}

TEST_F(Animators, FollowTriggersFlagsAndNumbers) {
    Animator& animator = Make(R"(<animator>
        <state name="Idle" length="1" loop="true"/>
        <state name="Run" length="1" loop="true"/>
        <state name="Jump" length="1" speed="2" next="Idle"/>
        <state name="Dead"/>
        <go from="Idle" if="Speed > 0.5" to="Run"/>
        <go from="Run" if="Speed &lt; 0.5" to="Idle"/>
        <go from="Run" on="Jump" to="Jump"/>
        <go if="Dead" to="Dead"/>
        <go from="Dead" if="!Dead" to="Idle"/>
    </animator>)");
    const auto step = [&] {
        Loop::Step(0.1);
        return animator.State();
    };
    EXPECT_EQ(step(), "Idle");
    animator.SetTrigger("Jump"); // waits for a state that can jump
    animator.SetTrigger("Fly");  // no transition uses it
    EXPECT_EQ(step(), "Idle");
    // One step follows two transitions here, from Idle to Run by the number and on to Jump by the
    // waiting trigger.
    animator.SetNumber("Speed", 1);
    EXPECT_EQ(step(), "Jump");
    // At speed 2 the jump lasts 0.5 seconds, so these steps play it out. Speed is still 1, which
    // leads from Idle straight back to Run.
    for (int i = 0; i < 5; ++i) step();
    EXPECT_EQ(step(), "Run") << "the trigger is used up";
    animator.SetFlag("Dead", true);
    EXPECT_EQ(step(), "Dead");
    EXPECT_EQ(step(), "Dead");
    animator.SetFlag("Dead", false);
    animator.SetNumber("Speed", 0);
    EXPECT_EQ(step(), "Idle");
    EXPECT_EQ(animator.Number("Fly"), 0);
}

TEST_F(Animators, CallEachEventOnce) {
    const char* states = R"(<animator>
        <state name="Wait"/>
        <state name="Talk" clip="Talk" next="Bow"/>
        <state name="Bow" length="1"> <event time="0.5" call="Say" argument="bow"/> </state>
        <state name="Beat" length="1" loop="true"> <event time="0.5" call="Say" argument="beat"/> </state>
        <go on="Talk" to="Talk"/> <go on="Beat" to="Beat"/>
    </animator>)";
    Animator& animator = Make(states, {{"animations/Talk.xml", R"(<clip length="1">
        <event time="1" call="Say" argument="bye"/> <event time="0" call="Say" argument="hello"/>
    </clip>)"}});
    EXPECT_EQ(animator.LengthOf("Talk"), 1);
    animator.SetTrigger("Talk");
    Loop::Step(0.5);
    EXPECT_EQ(Said(), "hello ");
    // The clip reaches 1.5, so "bye" at its end is due, and the 0.5 left over carries into Bow as
    // far as its own event.
    Loop::Step(1);
    EXPECT_EQ(Said(), "bye bow ");
    Loop::Step(1);
    EXPECT_EQ(Said(), "");
    animator.SetTrigger("Beat");
    // Passes the beats at 0.5, 1.5 and 2.5. Part counts finished rounds too, hence 3.25 and not
    // 0.25.
    Loop::Step(3.25);
    EXPECT_EQ(Said(), "beat beat beat ");
    EXPECT_FLOAT_EQ(animator.Part(), 3.25f);

    speaker->inSay = [&] { Destroy(object); }; // an event may destroy the object
    // Ten more beats, from 3.5 to 12.5, would fall into this step, so the object is destroyed
    // while events are still due.
    Loop::Step(10);
}

TEST_F(Animators, MissingClipEndsAtOnce) {
    Animator& animator = Make(R"(<animator>
        <state name="Idle" clip="Dummy"/>
        <state name="Gone" clip="Nowhere" next="Idle"> <event time="0.7" call="Say" argument="gone"/> </state>
        <go on="Go" to="Gone"/>
    </animator>)",
                              {{"animations/Own.xml", "<clip length='2'/>"}});
    EXPECT_EQ(animator.Length(), 0);
    animator.SetTrigger("Go");
    // Without its clip the state has length 0, yet its event at 0.7 is called before Idle follows
    // in the same step.
    Loop::Step(0.01);
    EXPECT_EQ(Said(), "gone ");
    EXPECT_EQ(animator.State(), "Idle");

    // Gives the clip name that the states use another file, which the running state takes up on
    // Restart.
    animator.clips["Dummy"] = "Own";
    animator.Restart();
    EXPECT_EQ(animator.Length(), 2);
    EXPECT_EQ(animator.LengthOf("Dummy"), 2);
    EXPECT_EQ(animator.LengthOf("Nowhere"), 0);
}
