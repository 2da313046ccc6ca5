/*
 * Checks in which order and in which frame the engine calls components, coroutines, delayed calls
 * and scene loads. Small private components append words to the static Events list, and each test
 * drives frames by hand and compares that list or the state left behind. The list outlives a
 * single test, so the constructor empties it before each one. Some tests clear it again halfway,
 * to drop the calls made while they were being set up.
 */
using System.Collections;

namespace Vantorix.Tests;

public class LifecycleTests : GameTest
{
    static readonly List<string> Events = [];

    public LifecycleTests() => Events.Clear();

    sealed class EventRecorder : Component
    {
        /// <summary>
        /// Wake and OnEnable run inside Add on an active object, before the creator can assign this
        /// field, so they are recorded with "?".
        /// </summary>
        public string Word = "?";

        void LogEvent(string what) => Events.Add($"{Word}:{what}");

        protected override void Wake() => LogEvent("wake");

        protected override void OnEnable() => LogEvent("enable");

        protected override void Start() => LogEvent("start");

        protected override void PhysicsStep() => LogEvent("step");

        protected override void Update() => LogEvent("update");

        protected override void LateUpdate() => LogEvent("late");

        protected override void EndOfFrame() => LogEvent("end");

        protected override void OnDisable() => LogEvent("disable");

        protected override void OnDestroy() => LogEvent("destroy");
    }

    /// <summary>
    /// The first frame gives start, update, late and end but no step; the second begins with a
    /// step. Destroy only marks the object: the third frame still runs step, update and late, then
    /// disable and destroy take the place of end.
    /// </summary>
    [Fact]
    public void Component_methods_are_called_in_order_and_Start_sees_the_values_set_by_the_creator()
    {
        EventRecorder recorder = new GameObject("a").Add<EventRecorder>();
        recorder.Word = "set";
        RunFrames(2);
        recorder.GameObject.Destroy();
        World.RunFrame();
        Assert.Equal(
            "?:wake ?:enable set:start set:update set:late set:end set:step set:update set:late set:end "
                + "set:step set:update set:late set:disable set:destroy",
            string.Join(' ', Events)
        );
        Assert.False(recorder.Exists());
    }

    [Fact]
    public void Disabled_component_wakes_with_its_object_but_starts_only_when_it_is_enabled()
    {
        // Nothing is called on an inactive object, so Enabled can be cleared before Wake.
        // Activation then wakes the component without enabling it.
        GameObject owner = new("a", active: false);
        EventRecorder recorder = owner.Add<EventRecorder>();
        recorder.Enabled = false;
        World.RunFrame();
        Assert.Empty(Events);
        owner.SetActive(true);
        World.RunFrame();
        Assert.Equal(["?:wake"], Events);
        // Enabling calls OnEnable at once, without a frame, but Start waits for the next frame.
        recorder.Enabled = true;
        Assert.Equal(["?:wake", "?:enable"], Events);
        World.RunFrame();
        Assert.Equal("?:start", Events[2]);
    }

    [Fact]
    public void All_components_in_a_tree_wake_before_any_of_them_is_enabled()
    {
        // Building the tree under an inactive root allows both words to be set before any call is
        // made.
        GameObject root = new("root", active: false);
        root.Add<EventRecorder>().Word = "root";
        new GameObject("child", parent: root.Transform).Add<EventRecorder>().Word = "child";
        root.SetActive(true);
        Assert.Equal(["root:wake", "child:wake", "root:enable", "child:enable"], Events);
    }

    sealed class SelfDisabler : Component
    {
        protected override void Update()
        {
            // Deactivation takes effect inside this call, yet the method still runs to its end.
            // "late" is missing even from the same frame.
            GameObject.SetActive(false);
            Events.Add("finished");
        }

        protected override void LateUpdate() => Events.Add("late");
    }

    [Fact]
    public void Component_that_deactivates_its_object_finishes_its_update_and_gets_no_more_calls()
    {
        new GameObject("a").Add<SelfDisabler>();
        RunFrames(2);
        Assert.Equal(["finished"], Events);
    }

    sealed class RoutineRunner : Component
    {
        /// <summary>
        /// The part before the first yield runs inside StartRoutine. Waiting for zero seconds still
        /// ends in a frame, so two frames lead to "zero".
        /// </summary>
        public IEnumerator Steps()
        {
            Events.Add("first");
            yield return null;
            Events.Add("frame");
            yield return Wait.Seconds(0);
            Events.Add("zero");
            yield return Wait.Seconds(0.1f);
            Events.Add("tenth");
        }

        /// <summary>
        /// Called by its name in a string, so renaming it means changing the callers' strings too.
        /// </summary>
        void Later() => Events.Add("later");
    }

    [Fact]
    public void Deactivating_an_object_ends_its_coroutines_but_not_its_delayed_calls()
    {
        RoutineRunner timed = new GameObject("a").Add<RoutineRunner>();
        timed.StartRoutine(timed.Steps());
        Assert.Equal(["first"], Events);
        RunFrames(2);
        Assert.Equal(["first", "frame", "zero"], Events);
        timed.CallLater("Later", 0.05f);
        timed.GameObject.SetActive(false);
        timed.GameObject.SetActive(true);
        // The 12 frames have to outlast both the 0.05 seconds of the call and the 0.1 seconds of
        // the coroutine. Otherwise the missing "tenth" would prove nothing.
        RunFrames(12);
        Assert.Equal(["first", "frame", "zero", "later"], Events);
    }

    [Fact]
    public void Updates_go_on_during_a_pause_while_game_time_stands_still()
    {
        RoutineRunner timed = new GameObject("a").Add<RoutineRunner>();
        EventRecorder recorder = timed.GameObject.Add<EventRecorder>();
        World.RunFrame();
        Events.Clear();
        // The lowest requested speed wins, whatever the order: 0 beats 0.1 and the later 0.5. Once
        // "pause" and "rewind" are released, 0.1 from "slow" is left.
        GameSpeed.Request("slow", 0.1f);
        GameSpeed.Request("pause", 0);
        GameSpeed.Request("rewind", 0.5f);
        // Even a delay of zero does not run out while game time stands still, unless the call is
        // unscaled.
        timed.CallLater("Later", 0);
        timed.CallLater(() => Events.Add("unscaled"), 0, unscaled: true);
        RunFrames(2);
        Assert.Equal(0, Time.Delta);
        Assert.DoesNotContain("later", Events);
        Assert.DoesNotContain("?:step", Events);
        Assert.Contains("unscaled", Events);
        Assert.Contains("?:update", Events);
        GameSpeed.Release("pause");
        GameSpeed.Release("rewind");
        Assert.Equal(0.1f, Time.Speed);
        recorder.GameObject.DestroyNow();
    }

    [Fact]
    public void New_scene_is_created_only_after_the_old_one_has_been_destroyed()
    {
        Scenes.Register("old", () => new GameObject("old").Add<EventRecorder>().Word = "old");
        Scenes.Register("new", () => new GameObject("new").Add<EventRecorder>().Word = "new");
        GameObject keeper = new("keeper");
        keeper.KeepAcrossScenes();
        Scenes.Load("old");
        World.RunFrame();
        Events.Clear();
        SceneLoad load = Scenes.LoadAsync("new");
        // Holds the finished load back, so the old scene stays active through the next frame.
        load.AllowActivation = false;
        World.RunFrame();
        Assert.Equal("old", Scenes.ActiveName);
        load.AllowActivation = true;
        // Drops the calls that the old scene received in the frame it was held. The switch comes
        // before any update of the next frame, so "old:disable" must be first.
        Events.Clear();
        World.RunFrame();
        Assert.Equal(["old:disable", "old:destroy", "?:wake", "?:enable", "new:start"], Events.Take(5));
        Assert.True(keeper.Exists());
        Assert.Null(GameObject.Find("old"));
    }

    [Fact]
    public void Replaced_load_is_done_as_soon_as_the_other_scene_has_loaded()
    {
        Scenes.Register("old", static () => { });
        Scenes.Register("new", static () => { });
        SceneLoad replaced = Scenes.LoadAsync("old");
        // Load also waits for the next frame. The replaced load must still report that it is done,
        // or code waiting for it would wait forever.
        Scenes.Load("new");
        Assert.False(replaced.IsDone);
        World.RunFrame();
        Assert.Equal(("new", true), (Scenes.ActiveName, replaced.IsDone));
    }

    static IEnumerator WaitFor(Func<bool> condition)
    {
        yield return Wait.Until(condition);
        Events.Add("went on");
    }

    /// <summary>
    /// An iterator that is disposed while it waits runs its finally block, so onStop can be called
    /// in the middle of stopping the routines.
    /// </summary>
    static IEnumerator RunUntilStopped(Action onStop)
    {
        try
        {
            yield return Wait.Until(static () => false);
        }
        finally
        {
            onStop();
        }
    }

    [Fact]
    public void All_coroutines_can_be_stopped_even_if_one_of_them_stops_another()
    {
        RoutineRunner runner = new GameObject("a").Add<RoutineRunner>();
        Routine first = runner.StartRoutine(WaitFor(static () => false));
        Routine second = runner.StartRoutine(WaitFor(static () => false));
        // This routine stops the second one from its finally block, so the set of running routines
        // can change while StopAllRoutines is working through it.
        runner.StartRoutine(RunUntilStopped(second.Stop));
        runner.StopAllRoutines();
        Assert.True(first.IsDone);
    }

    [Fact]
    public void Exception_in_a_wait_condition_or_in_a_scene_handler_does_not_affect_the_others()
    {
        static void Fail(string scene) => throw new InvalidOperationException(scene);
        static void Hear(string scene) => Events.Add(scene);
        RoutineRunner timed = new GameObject("a").Add<RoutineRunner>();
        // Keeps the runner and its coroutines alive through the scene change below.
        timed.GameObject.KeepAcrossScenes();
        timed.StartRoutine(WaitFor(static () => throw new InvalidOperationException()));
        timed.StartRoutine(WaitFor(static () => true));
        // Fail is added first because a plain event call would end at its exception and never
        // reach Hear.
        Scenes.Loaded += Fail;
        Scenes.Loaded += Hear;
        Scenes.Register("new", static () => { });
        Scenes.Load("new");
        RunFrames(2);
        // The event is static, so handlers left on it would also be called in later tests.
        Scenes.Loaded -= Fail;
        Scenes.Loaded -= Hear;
        Assert.Equal(["new", "went on"], Events);
        // One exception comes from the wait condition and one from Fail; both are collected
        // instead of thrown.
        Assert.Equal(2, TakeExceptions().Length);
    }
}
