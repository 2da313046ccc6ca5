namespace Vantorix.Tests;

public sealed class TemplateTests : IDisposable
{
    readonly string root = Directory.CreateTempSubdirectory("vantorix-templates").FullName;
    readonly string before = Assets.Root;

    public TemplateTests()
    {
        World.Reset();
        Assets.Root = root;
    }

    public void Dispose()
    {
        Assets.Root = before;
        Directory.Delete(root, true);
    }

    public sealed class Lamp : Component
    {
        public float Power;
        public Lamp? Next;
        public List<Lamp> Others = [];
        public Vector2[] Points = [];
        public Signal Lit = new();
        public int Calls;
        public float PowerAtWake;

        protected override void Wake() => PowerAtWake = Power;
        public void Count(int by) => Calls += by;
    }

    [Fact]
    public void A_tree_stands_whole_before_it_wakes()
    {
        File.WriteAllText(Path.Combine(root, "Lamps.xml"), """
            <Object name="Lamps" position="1,2">
              <Lamp power="3" next="Second" others="all:." points="0,1 2,3">
                <On event="Lit" on="Second" call="Count" with="5"/>
              </Lamp>
              <Object name="Second"><Lamp power="4"/></Object>
              <Object name="Bulb" repeat="2" active="false"><Lamp/></Object>
            </Object>
            """);
        Lamp lamp = Templates.Create("Lamps").Get<Lamp>()!;
        lamp.Lit.Raise();
        Assert.Equal(3, lamp.PowerAtWake);
        Assert.Equal(4, lamp.Next!.Power);
        Assert.Equal(5, lamp.Next.Calls);
        Assert.Equal(4, lamp.Others.Count);
        Assert.Equal([new Vector2(0, 1), new Vector2(2, 3)], lamp.Points);
        Assert.Equal("Bulb (1)", lamp.Transform.Child(2).GameObject.Name);

        Lamp copy = Templates.Clone(lamp.GameObject).Get<Lamp>()!;
        Assert.Equal(3, copy.Power);
        Assert.NotSame(lamp.Next, copy.Next);
        Assert.Equal(4, copy.Next!.Power);
    }

    [Fact]
    public void Each_mistake_gives_one_clear_line_and_the_rest_loads()
    {
        File.WriteAllText(Path.Combine(root, "Broken.xml"), """
            <Object>
              <Lantern/>
              <Lamp power="much" colour="red" next="Nowhere"/>
              <Object name="Good"><Lamp power="7"/></Object>
            </Object>
            """);
        GameObject made = Templates.Create("Broken");
        Templates.Create("Broken");
        Assert.Equal(7, made.Transform.Find("Good")!.GameObject.Get<Lamp>()!.Power);
        Assert.Equal(
            [
                "Broken.xml:2: there is no component Lantern",
                "Broken.xml:3: power=\"much\" is no number",
                "Broken.xml:3: Lamp has no colour",
                "Broken.xml:3: next=\"Nowhere\" leads to no Lamp",
            ],
            TemplateErrors.All.Where(e => e.StartsWith("Broken", StringComparison.Ordinal)));
    }
}
