/*
 * Loads small XML templates from a temporary folder and checks the objects that come out. Tests
 * write their files first, then call Templates.Create, and inspect the Lamp components, whose
 * members cover the kinds of value a template can set: numbers, enums, references, lists, records,
 * curves and events. Assets.DataFolder is static, so it points to the temporary folder during a
 * test and is put back by Dispose.
 */
namespace Vantorix.Tests;

public sealed class TemplateTests : GameTest, IDisposable
{
    readonly string root = Directory.CreateTempSubdirectory("vantorix-templates").FullName;
    /// <summary>
    /// Field initialisers run before the constructor body, so this still reads the folder that was
    /// set before the test.
    /// </summary>
    readonly string before = Assets.DataFolder;

    public TemplateTests() => Assets.DataFolder = root;

    public void Dispose()
    {
        // The folder is restored before the temporary one is deleted, so the static setting does
        // not name a missing directory.
        Assets.DataFolder = before;
        Directory.Delete(root, true);
    }

    void Write(string file, string text) => File.WriteAllText(Path.Combine(root, file), text);

    public enum Glow
    {
        Dim,
        Bright,
    }

    public class Skill
    {
        public int Level;
    }

    public sealed class FireSkill : Skill
    {
        public float Heat;
        public Lamp? Source;
    }

    /// <summary>
    /// It has no constructor without parameters. The volts passed by its owner must survive when a
    /// template sets only other members.
    /// </summary>
    public sealed class Battery(int volts)
    {
        public int Volts = volts;
        public float Charge;
        public Lamp? Charger;
    }

    public sealed class Lamp : Component
    {
        public float Power;
        public Glow Glow;
        public Lamp? Next;
        public List<Lamp> Others = [];
        public Vector2[] Points = [];
        public List<Skill> Skills = [];
        public Dictionary<string, int> Prices = [];
        public Skill? Shared;
        public Curve? Strength;
        /// <summary>
        /// Neither this field nor the property below can be assigned from outside, so a template
        /// has to change the existing object instead of replacing it.
        /// </summary>
        public readonly Battery Battery = new(volts: 12);
        public Battery Spare { get; } = new(volts: 6);
        public Signal Lit = new();
        public Signal<int> Dimmed = new();
        public int Calls;
        public float PowerAtWake;

        /// <summary>
        /// Keeps the power seen at wake-up. It would be 0 if the component woke before its
        /// attributes were applied.
        /// </summary>
        protected override void Wake() => PowerAtWake = Power;

        public void Count(int by) => Calls += by;
    }

    [Fact]
    public void All_objects_and_references_of_a_template_are_complete_before_its_components_wake()
    {
        Write(
            "Lamps.xml",
            """
            <Object name="Lamps" position="1,2">
              <Lamp power="3" next="Second" others="all:." points="0,1 2,3">
                <On event="Lit" on="Second" call="Count" with="5"/>
                <On event="Dimmed" on="Second" call="Count"/>
                <On event="Lit" on="Bulb (1)" call="SetActive" with="true"/>
              </Lamp>
              <Object name="Second"><Lamp power="4" next=".."/></Object>
              <Object name="Bulb" repeat="2" active="false"><Lamp/></Object>
            </Object>
            """
        );
        // The first lamp refers to Second, which is declared after it, so references can only be
        // resolved once the whole tree exists.
        Lamp lamp = Templates.Create("Lamps").Get<Lamp>()!;
        lamp.Lit.Raise();
        lamp.Dimmed.Raise(2);
        Assert.Equal(3, lamp.PowerAtWake);
        Assert.Equal(4, lamp.Next!.Power);
        Assert.Same(lamp, lamp.Next.Next);
        // Lit passes the fixed 5 from the template, while Dimmed passes on the raised value 2.
        Assert.Equal(7, lamp.Next.Calls);
        // The four are the root's own lamp, the one on Second and those on the two bulbs, although
        // the bulbs start inactive.
        Assert.Equal(4, lamp.Others.Count);
        Assert.Equal([new Vector2(0, 1), new Vector2(2, 3)], lamp.Points);
        // The children are Second, Bulb and Bulb (1). Both bulbs start inactive, and raising Lit
        // has switched on the last one.
        Assert.Equal([true, false, true], lamp.Transform.Children.Select(c => c.GameObject.IsActive));

        // The clone is taken from the object as it is now, so Bulb (1) is active in it without
        // another signal.
        Lamp copy = Templates.Clone(lamp.GameObject).Get<Lamp>()!;
        Assert.Equal(3, copy.Power);
        Assert.Equal([true, false, true], copy.Transform.Children.Select(c => c.GameObject.IsActive));
        Assert.NotSame(lamp.Next, copy.Next);
        Assert.Equal(4, copy.Next!.Power);
        // Starts from a known count. After Lit is raised on the copy, 5 there and an unchanged 7
        // on the first lamp show that the copied event calls the copy's own Second.
        copy.Next.Calls = 0;
        copy.Lit.Raise();
        Assert.Equal((5, 7), (copy.Next.Calls, lamp.Next.Calls));
    }

    [Fact]
    public void Templates_change_single_settings_of_objects_that_a_component_owns()
    {
        Write("Lamp.xml", """<Object><Lamp><battery charge="0.5" charger="."/><spare volts="9"/></Lamp></Object>""");
        Lamp lamp = Templates.Create("Lamp").Get<Lamp>()!;
        // Volts stays at 12 because the template does not mention it, while the spare's 6 is
        // overridden by 9.
        Assert.Equal((12, 0.5f, 9), (lamp.Battery.Volts, lamp.Battery.Charge, lamp.Spare.Volts));
        Assert.Same(lamp, lamp.Battery.Charger);
    }

    [Fact]
    public void Included_template_keeps_the_values_that_are_not_overridden()
    {
        Write(
            "Bulb.xml",
            """
            <Object position="0,1"><Lamp power="1" glow="bright"/><Object name="Glass"><Lamp power="2"/></Object></Object>
            """
        );
        Write(
            "Pair.xml",
            """
            <Object>
              <Include template="Bulb" name="A"><Lamp power="5"/><Change path="Glass"><Lamp power="6"/></Change></Include>
              <Include template="Bulb" name="B"/>
            </Object>
            """
        );
        Transform pair = Templates.Create("Pair").Transform;
        // Parents come before their children. In A the power is overridden twice, but the root
        // lamp keeps its bright glow from Bulb; B has the plain values 1 and 2. Glass sets no
        // glow, so it has the enum's first value, Dim.
        Assert.Equal(
            [(5, Glow.Bright), (6, Glow.Dim), (1, Glow.Bright), (2, Glow.Dim)],
            pair.GameObject.GetAllInChildren<Lamp>().Select(l => ((int)l.Power, l.Glow))
        );
        // The position comes from the root of Bulb, as the Include gives none.
        Assert.Equal(new Vector2(0, 1), pair.Find("B")!.Position);
    }

    [Fact]
    public void Nested_records_are_created_for_each_object_while_data_assets_are_shared()
    {
        Write("Fire.xml", """<FireSkill level="4" heat="0.5"/>""");
        Write(
            "Rich.xml",
            """
            <Object>
              <Lamp shared="Fire" strength="0:1 10:5 20:9~Step">
                <Skills><FireSkill level="2" heat="9" source="."/><Item level="3"/></Skills>
                <Prices><Item key="gold" value="7"/></Prices>
              </Lamp>
            </Object>
            """
        );
        Lamp one = Templates.Create("Rich").Get<Lamp>()!;
        Lamp two = Templates.Create("Rich").Get<Lamp>()!;
        // The element name selects the derived type, and "." inside the nested record still means
        // the object that holds the lamp.
        Assert.Same(one, Assert.IsType<FireSkill>(one.Skills[0]).Source);
        Assert.Equal(3, one.Skills[1].Level);
        Assert.Equal(7, one.Prices["gold"]);
        // Before the first key the curve stays at 1, and at 5 it is halfway between 1 and 5, so 3.
        // The last stretch is a step: 19 still gives 5, and 9 is reached only at 20.
        Assert.Equal([1, 3, 5, 5, 9], new[] { -1f, 5, 10, 19, 20 }.Select(one.Strength!.Evaluate));
        Assert.NotSame(one.Skills[0], two.Skills[0]);
        Assert.NotSame(one.Prices, two.Prices);
        Assert.Same(one.Shared, two.Shared);
        // Changes the shared instance. LoadCopy must still return the 4 from the file, not this 8.
        one.Shared!.Level = 8;
        Assert.Equal(4, Assets.LoadCopy<Skill>("Fire")!.Level);
    }

    [Fact]
    public void Each_error_in_a_template_is_reported_once_and_the_rest_is_loaded()
    {
        Write(
            "Broken.xml",
            """
            <Object>
              <Lantern/>
              <Lamp power="much" colour="red" next="Nowhere" glow="pink" shared="Ice">
                <On event="Lit" call="Explode"/>
                <On event="Burnt" call="Count"/>
              </Lamp>
              <SpriteRenderer sprite="none"/>
              <Include template="Missing"/>
              <Include template="Broken"/>
              <Object name="Good" layer="Moon"><Lamp power="7"/></Object>
            </Object>
            """
        );
        GameObject made = Templates.Create("Broken");
        // The second creation meets the same errors again, and none may be listed twice.
        Templates.Create("Broken");
        // The unknown layer on this object prevents neither the object nor its lamp.
        Assert.Equal(7, made.Transform.Find("Good")!.GameObject.Get<Lamp>()!.Power);
        Assert.Equal(
            [
                "Broken.xml:10: there is no layer \"Moon\"",
                "Broken.xml:2: there is no component Lantern",
                "Broken.xml:3: Lamp has no member colour",
                "Broken.xml:3: glow=\"pink\" is invalid; expected: Glow (Dim, Bright)",
                "Broken.xml:3: next=\"Nowhere\": there is no Lamp at this path",
                "Broken.xml:3: power=\"much\" is invalid; expected: number",
                "Broken.xml:3: shared=\"Ice\": there is no Skill with this name",
                "Broken.xml:4: no component of \".\" has the method Explode",
                "Broken.xml:5: Lamp has no event Burnt",
                "Broken.xml:7: sprite: there is no Sprite \"none\"",
                "Broken.xml:8: there is no template \"Missing\"",
                "Broken.xml:9: the template \"Broken\" includes itself",
            ],
            DataErrors.All.Where(e => e.StartsWith("Broken", StringComparison.Ordinal)).Order(StringComparer.Ordinal)
        );
    }
}
