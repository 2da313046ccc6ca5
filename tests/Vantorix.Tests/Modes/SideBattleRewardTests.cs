/*
 * Compares the rewards that a side battle shows in its loadout with what the player really
 * receives. Each entry of Battles can open a battle and finish it with a win or a loss; the test
 * reads the promise, finishes, and measures the change in owned amounts.
 */
namespace Vantorix.Tests;

/// <summary>Battles outside the campaign, whose loadout shows what a win brings.</summary>
public class SideBattleRewardTests : GameTest
{
    /// <summary>
    /// Runs before each case and sets the progress to the levels that the table below plays: level
    /// 2 of the first planet and level 1 of hell.
    /// </summary>
    public SideBattleRewardTests()
    {
        ProtectedData.Set(SaveKeys.PlanetLevel, 2);
        HellLevels.CurrentLevel = 1;
    }

    static readonly Mission DroneMission = new(MissionKind.Drone, 4);

    /// <summary>
    /// Open creates a new battle at each call, so its rewards follow the progress made since the
    /// last win.
    /// </summary>
    static readonly Dictionary<string, (Func<SideBattle> Open, Action<bool> Finish)> Battles = new()
    {
        ["planet"] = (
            static () => new PlanetBattle(Planet.All[0], 2),
            static isWon => PlanetRewards.GrantRewards(Planet.All[0], 2, isWon, passedWaves: 6)
        ),
        ["hell"] = (static () => new HellBattle(1), static isWon => HellLevels.GrantRewards(isWon, HellMode.MapCount)),
        ["drone mission"] = (static () => new MissionBattle(DroneMission), FinishMission),
    };

    static void FinishMission(bool isWon)
    {
        // A loss grants nothing. The step is read at each win, so later wins play the step reached
        // by then.
        if (isWon)
            MissionRewards.GrantWinRewards(DroneMission with { ChosenStep = DroneMission.Step });
    }

    public static TheoryData<string> Names => [.. Battles.Keys];

    static Dictionary<RewardType, int> ReadPromise(SideBattle battle) =>
        battle.PossibleRewards.ToDictionary(static reward => reward.Prize.Id, static reward => reward.Prize.Amount);

    /// <summary>A drone mission has three steps, each with a prize of its own.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void Each_win_pays_exactly_what_the_loadout_has_promised(string name)
    {
        (Func<SideBattle> open, Action<bool> finish) = Battles[name];
        Dictionary<RewardType, int> first = ReadPromise(open());
        // A defeat must leave the promise as it was.
        finish(false);
        Assert.Equal(first, ReadPromise(open()));
        HashSet<RewardType> kinds = [];
        for (int win = 1; win <= 4; win++)
        {
            Dictionary<RewardType, int> promised = ReadPromise(open());
            // Kinds from earlier wins stay in the set. If one is paid again without being
            // promised, its change is compared with 0 and the test fails.
            kinds.UnionWith(promised.Keys);
            Dictionary<RewardType, int> before = kinds.ToDictionary(static kind => kind, Rewards.GetOwnedAmount);
            finish(true);
            Assert.All(
                kinds,
                kind =>
                    Assert.Equal(
                        (kind, promised.GetValueOrDefault(kind)),
                        (kind, Rewards.GetOwnedAmount(kind) - before[kind])
                    )
            );
        }
        // After all first prizes, a victory only pays gold.
        Assert.Equal([RewardType.Gold], ReadPromise(open()).Keys);
    }
}
