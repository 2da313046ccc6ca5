/*
 * Plays every listed attack on a field with eight enemies and writes down which sprites it adds
 * over time. The theory calls Watch for each entry of Attacks and gives all lines to one Record.
 * Inside Watch, a loop runs the game in steps while the local routine Send waits for the attack;
 * both share the variables time and endTime.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Tests;

/// <summary>Compares with a record what each attack of an opponent shows, from its warning until it is over.</summary>
[Trait("Category", "Recorded")]
public sealed class RecordedAttackTests : GameTest
{
    const float StepSeconds = 0.5f;

    /// <summary>How long the field is watched after the end of an attack.</summary>
    const float SettleSeconds = 3;

    /// <summary>
    /// Ships for which Find returns null with a skin are left out; each drone is taken with both
    /// skins.
    /// </summary>
    static IEnumerable<(string Name, MatchAttack Attack)> Attacks =>
        [
            .. from ship in Enumerable.Range(1, GameNumbers.ShipCount)
            from skin in new[] { MatchSkill.OfThirdSkin, MatchSkill.OfFifthSkin }
            let attack = MatchAttack.Find(ship, skin)
            where attack != null
            select ($"Ship {ship}, skin {skin}", attack),
            .. from drone in Enumerable.Range(1, GameNumbers.DroneCount)
            from skin in new[] { 2, 4 }
            select ($"Drone {drone}, skin {skin}", (MatchAttack)new OpponentDroneAttack(drone, skin)),
        ];

    [SameMathTheory]
    [InlineData(false)]
    [InlineData(true)]
    public void Attacks_look_as_recorded(bool isEvolved)
    {
        Record record = new("attacks");
        List<string> lines = [];
        // The name comes first because Record repeats the first value of a line when it reports a
        // difference.
        foreach ((string name, MatchAttack attack) in Attacks)
            lines.AddRange(Watch(attack, isEvolved).Select(line => name + Record.Separator + line));
        record.Add(isEvolved ? "Evolved" : "Plain", lines);
        record.AssertUnchanged();
    }

    /// <summary>Returns what the attack adds to the field, at each time at which that has changed.</summary>
    static List<string> Watch(MatchAttack attack, bool isEvolved)
    {
        const int MaxSeconds = 60;
        _ = new TestShip();
        DeathSwitch.SetCanDie(false);
        GameRandom.Seed(0);
        TrapManager.Enable();
        for (int i = 0; i < 8; i++)
            Pools.Spawn<Enemy>("Enemies/WaveEnemy", new Vector2(0.6f * i - 2.1f, 3)).SetFullHealth(1000);
        Run(StepSeconds);
        // Compared by name, so a sprite of the attack that shares its name with one shown before
        // is not recorded.
        HashSet<string> usual = [.. FindSprites()];
        List<string> lines = [];
        string last = "";
        float? endTime = null;
        float time = 0;
        TrapManager.Instance!.StartRoutine(Send());
        // Until the attack ends, the sum is null and the limit is 60 s. If it ends during the step
        // from 4.0 to 4.5 s, endTime is 4.0 and the loop stops at 7.0 s.
        while (time < (endTime + SettleSeconds ?? MaxSeconds))
        {
            Run(StepSeconds);
            time += StepSeconds;
            string now = string.Join(
                Record.Separator,
                FindSprites()
                    .Where(name => !usual.Contains(name))
                    .CountBy(static name => name)
                    .Select(static sprite => $"{sprite.Value} {sprite.Key}")
                    .Order(StringComparer.Ordinal)
            );
            // Sorting the names keeps the order in which sprites are found from counting as a
            // change.
            if (now != last)
                lines.Add(
                    string.Create(CultureInfo.InvariantCulture, $"{time:0.0} s{Record.Separator}")
                        + (now == "" ? "nothing" : now)
                );
            last = now;
        }
        return lines;

        IEnumerator Send()
        {
            yield return attack.Run(isEvolved, isUnprotected: false);
            endTime = time;
        }
    }

    /// <summary>
    /// Returns a name once per visible renderer, so that Watch can count equal ones.
    /// </summary>
    static IEnumerable<string> FindSprites() =>
        GameObject
            .FindAll<SpriteRenderer>()
            .Where(static shown => shown is { IsVisible: true, Color.A: > 0, Sprite: not null })
            .Select(static shown => shown.Sprite!.Name);
}
