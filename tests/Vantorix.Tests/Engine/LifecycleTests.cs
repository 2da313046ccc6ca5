using System.Collections;

namespace Vantorix.Tests;

public class LifecycleTests
{
    static readonly List<string> Said = [];

    public LifecycleTests()
    {
        World.Reset();
        Said.Clear();
    }

    sealed class Speaker : Component
    {
        public string Word = "?";

        void Say(string what) => Said.Add($"{Word}:{what}");
        protected override void Wake() => Say("wake");
        protected override void OnEnable() => Say("enable");
        protected override void Start() => Say("start");
        protected override void PhysicsStep() => Say("step");
        protected override void Update() => Say("update");
        protected override void LateUpdate() => Say("late");
        protected override void EndOfFrame() => Say("end");
        protected override void OnDisable() => Say("disable");
        protected override void OnDestroy() => Say("destroy");
    }

    [Fact]
    public void Component_methods_are_called_in_order_and_Start_sees_the_values_set_by_the_creator()
    {
        Speaker speaker = new GameObject("a").Add<Speaker>();
        speaker.Word = "set";
        World.Tick();
        World.Tick();
        speaker.GameObject.Destroy();
        World.Tick();
        Assert.Equal(
            "?:wake ?:enable set:start set:update set:late set:end set:step set:update set:late set:end " +
            "set:step set:update set:late set:disable set:destroy",
            string.Join(' ', Said));
        Assert.False(speaker.IsAlive());
    }

    [Fact]
    public void Disabled_component_wakes_with_its_object_but_starts_only_when_it_is_enabled()
    {
        GameObject thing = new("a", active: false);
        Speaker speaker = thing.Add<Speaker>();
        speaker.Enabled = false;
        World.Tick();
        Assert.Empty(Said);
        thing.SetActive(true);
        World.Tick();
        Assert.Equal(["?:wake"], Said);
        speaker.Enabled = true;
        Assert.Equal(["?:wake", "?:enable"], Said);
        World.Tick();
        Assert.Equal("?:start", Said[2]);
    }

    [Fact]
    public void All_components_in_a_tree_wake_before_any_of_them_is_enabled()
    {
        GameObject root = new("root", active: false);
        root.Add<Speaker>().Word = "root";
        new GameObject("child", parent: root.Transform).Add<Speaker>().Word = "child";
        root.SetActive(true);
        Assert.Equal(["root:wake", "child:wake", "root:enable", "child:enable"], Said);
    }

    sealed class SwitchesItselfOff : Component
    {
        protected override void Update()
        {
            GameObject.SetActive(false);
            Said.Add("finished");
        }

        protected override void LateUpdate() => Said.Add("late");
    }

    [Fact]
    public void Component_that_deactivates_its_object_finishes_its_update_and_gets_no_more_calls()
    {
        new GameObject("a").Add<SwitchesItselfOff>();
        World.Tick();
        World.Tick();
        Assert.Equal(["finished"], Said);
    }

    sealed class Timed : Component
    {
        public IEnumerator Steps()
        {
            Said.Add("first");
            yield return null;
            Said.Add("frame");
            yield return Wait.Seconds(0);
            Said.Add("zero");
            yield return Wait.Seconds(0.1f);
            Said.Add("tenth");
        }

        void Later() => Said.Add("later");
    }

    [Fact]
    public void Deactivating_an_object_ends_its_coroutines_but_not_its_delayed_calls()
    {
        Timed timed = new GameObject("a").Add<Timed>();
        timed.StartRoutine(timed.Steps());
        Assert.Equal(["first"], Said);
        World.Tick();
        World.Tick();
        Assert.Equal(["first", "frame", "zero"], Said);
        timed.Invoke("Later", 0.05f);
        timed.GameObject.SetActive(false);
        timed.GameObject.SetActive(true);
        for (int i = 0; i < 12; i++)
            World.Tick();
        Assert.Equal(["first", "frame", "zero", "later"], Said);
    }

    [Fact]
    public void Updates_go_on_during_a_pause_while_game_time_stands_still()
    {
        Timed timed = new GameObject("a").Add<Timed>();
        Speaker speaker = timed.GameObject.Add<Speaker>();
        World.Tick();
        Said.Clear();
        TimeScale.Request("slow", 0.1f);
        TimeScale.Request("pause", 0);
        TimeScale.Request("rewind", 0.5f);
        timed.Invoke("Later", 0);
        timed.Invoke(() => Said.Add("unscaled"), 0, unscaled: true);
        World.Tick();
        World.Tick();
        Assert.Equal(0, Time.Delta);
        Assert.DoesNotContain("later", Said);
        Assert.DoesNotContain("?:step", Said);
        Assert.Contains("unscaled", Said);
        Assert.Contains("?:update", Said);
        TimeScale.Release("pause");
        TimeScale.Release("rewind");
        Assert.Equal(0.1f, Time.Scale);
        speaker.GameObject.DestroyNow();
    }

    [Fact]
    public void New_scene_is_created_only_after_the_old_one_has_been_destroyed()
    {
        Scenes.Register("old", () => new GameObject("old").Add<Speaker>().Word = "old");
        Scenes.Register("new", () => new GameObject("new").Add<Speaker>().Word = "new");
        GameObject keeper = new("keeper");
        keeper.Persist();
        Scenes.Load("old");
        World.Tick();
        Said.Clear();
        SceneLoad load = Scenes.LoadAsync("new");
        load.AllowActivation = false;
        World.Tick();
        Assert.Equal("old", Scenes.Active);
        load.AllowActivation = true;
        Said.Clear();
        World.Tick();
        Assert.Equal(["old:disable", "old:destroy", "?:wake", "?:enable", "new:start"], Said.Take(5));
        Assert.True(keeper.IsAlive());
        Assert.Null(GameObject.Find("old"));
    }

    static IEnumerator WaitFor(Func<bool> condition)
    {
        yield return Wait.Until(condition);
        Said.Add("went on");
    }

    [Fact]
    public void Exception_in_a_wait_condition_or_in_a_scene_handler_does_not_affect_the_others()
    {
        static void Fail(string scene) => throw new InvalidOperationException(scene);
        static void Hear(string scene) => Said.Add(scene);
        Timed timed = new GameObject("a").Add<Timed>();
        timed.GameObject.Persist();
        timed.StartRoutine(WaitFor(static () => throw new InvalidOperationException()));
        timed.StartRoutine(WaitFor(static () => true));
        Scenes.Loaded += Fail;
        Scenes.Loaded += Hear;
        Scenes.Register("new", static () => { });
        Scenes.Load("new");
        World.Tick();
        World.Tick();
        Scenes.Loaded -= Fail;
        Scenes.Loaded -= Hear;
        Assert.Equal(["new", "went on"], Said);
    }
}
