/*
 * Checks through reflection that one battle does not influence the next. The first test counts the
 * listeners of public static events before and after a further tour through the battle scenes. The
 * second lets a bot play, restores the saved data and compares the static fields of chosen classes
 * with their values at the first start. New events in the game's assembly are covered without a
 * change here, but a class that holds battle state has to be entered in BattleValues.
 */
using System.Reflection;

namespace Vantorix.Tests;

/// <summary>What a battle leaves behind for the next one.</summary>
public sealed class NextBattleTests : GameTest
{
    /// <summary>A listener that stays acts once more in each further battle.</summary>
    [Fact]
    public void Battles_leave_no_listeners_behind()
    {
        TestBattle.Begin();
        // The first tour lets listeners that are meant to stay register themselves. Only growth
        // during the second tour counts as a leftover.
        VisitAllModes();
        string before = DescribeListeners();
        VisitAllModes();
        Assert.Equal(before, DescribeListeners());

        static void VisitAllModes()
        {
            foreach (string scene in BattleMode.All.Select(static mode => mode.Scene).Distinct())
            {
                Scenes.Load(scene);
                Run(1);
            }
            // Leaving the last battle for home means that both counts are taken outside a battle.
            Scenes.Load("Home");
            Run(1);
        }
    }

    /// <summary>Classes whose fields describe the running battle.</summary>
    static readonly Type[] BattleValues =
    [
        typeof(ActiveBoosters),
        typeof(BattleDrops),
        typeof(BattleEarnings),
        typeof(BattleEquipment),
        typeof(BattleExpertItems),
        typeof(Battlefield),
        typeof(BattleSkins),
        typeof(BossRewards),
        typeof(CurrentBattle),
        typeof(CurrentTrial),
        typeof(LastBattle),
        typeof(Revives),
        typeof(SlowMotion),
    ];

    /// <summary>
    /// Written as class and field, just as BeginBattle builds its keys. A renamed field has to be
    /// renamed here too, or its difference is reported again.
    /// </summary>
    static readonly string[] LastingValues =
    [
        // Totals of the session.
        "Battlefield.TotalKills",
        "Battlefield.TotalDamage",
        // Begin anew with the first wave.
        "BattleDrops.WaveKillCount",
        "BattleDrops.BonusKillNumber",
        // Times, which only matter for a few seconds.
        "BattleDrops.ShipGapStart",
        "BattleDrops.SuperModeGapStart",
        "BattleDrops.PowerUpGapStart",
    ];

    /// <summary>
    /// A bot flies the first battle of each mode, in which all bosses die early. Then the player has the same data again.
    /// </summary>
    [Fact]
    public void Second_battle_begins_with_the_same_values_as_the_first()
    {
        List<string> mistakes = [];
        foreach (string scene in BattleMode.All.Select(static mode => mode.Scene).Distinct())
        {
            Record.BeginGame(60);
            Scenes.Load("Home");
            TestServer.RunSteadily(1);
            // Putting this text back before the second battle rules out saved progress as a cause,
            // so a differing value must have survived in memory.
            string data = SaveData.ToText();
            Dictionary<string, string> first = BeginBattle(scene);
            PlayerBot.SetEnabled(true);
            for (int second = 0; second < 40; second++)
            {
                // True at seconds 9, 19, 29 and 39. ToList copies the bosses first, so the loop
                // does not depend on changes to AllBosses while they die.
                if (second % 10 == 9)
                    BossController.AllBosses.ToList().ForEach(static boss => boss.PlayDeathAnimation());
                TestServer.RunSteadily(1);
            }
            Scenes.Load("Home");
            TestServer.RunSteadily(1);
            SaveData.ReplaceFromText(data);
            foreach ((string name, string value) in BeginBattle(scene))
            {
                if (value != first[name] && !LastingValues.Contains(name))
                    mistakes.Add($"{scene}: {name} = {value} instead of {first[name]}");
            }
        }
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));

        static Dictionary<string, string> BeginBattle(string scene)
        {
            // With the same seed before each start, values chosen by chance agree. The fields are
            // read after only a tenth of a second, before the battle has moved on much.
            GameRandom.Seed(0);
            Scenes.Load(scene);
            TestServer.RunSteadily(0.1f);
            return BattleValues
                .SelectMany(static type =>
                    type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
                )
                .ToDictionary(
                    static field => $"{field.DeclaringType!.Name}.{field.Name}",
                    static field => Describe(field.GetValue(null))
                );
        }

        // Collections are written out element by element, because their own text would usually be
        // just the type name and hide changed contents: a list of 1 and 2 becomes "1 2". Null
        // becomes an empty text.
        static string Describe(object? value) =>
            value switch
            {
                IShipTable table => Describe(table.Elements),
                System.Collections.ICollection items => string.Join(' ', items.Cast<object>()),
                _ => $"{value}",
            };
    }

    /// <summary>Returns the number of listeners of each static event.</summary>
    static string DescribeListeners() =>
        string.Join(
            '\n',
            typeof(BattleManager)
                .Assembly.GetTypes()
                .SelectMany(static type => type.GetEvents(BindingFlags.Static | BindingFlags.Public))
                .Select(static raised =>
                {
                    // An event declared without its own accessors keeps its delegate in a private
                    // field of the same name. An event with accessors would have no such field,
                    // and this lookup would fail.
                    FieldInfo listeners = raised.DeclaringType!.GetField(
                        raised.Name,
                        BindingFlags.Static | BindingFlags.NonPublic
                    )!;
                    // An event without listeners holds null rather than an empty list, hence the
                    // 0.
                    int count = (listeners.GetValue(null) as Delegate)?.GetInvocationList().Length ?? 0;
                    return $"{raised.DeclaringType.Name}.{raised.Name} {count}";
                })
        );
}
