/*
 * Checks what becomes of things dropped in battle: evolve stones, which are granted at once, and
 * falling pickups, which depend on how the battle goes on. Pickups are spawned directly, then the
 * battle is ended, closed or paused by a revive offer, and the test looks at the saved counts or
 * at whether the objects are still there. The loadout test follows a boss stone into the menu,
 * where its icon shows whether it has been dropped.
 */
namespace Vantorix.Tests;

public class BossStoneTests : GameTest
{
    /// <summary>
    /// Each boss drops its evolve stone only once in the whole game, and the stone takes two seconds to fall.
    /// </summary>
    [Fact]
    public void Evolve_stone_of_a_boss_is_granted_even_if_the_player_does_not_catch_it()
    {
        TestBattle.Begin(4);
        // Adding up the counts of kinds 1 to 10 reveals a stone that is granted twice or as the
        // wrong kind within that range.
        int Stones() => Enumerable.Range(1, 10).Sum(StoneStock.GetCount);
        int before = Stones();
        EvolveStoneDrop stone = Pools.Spawn("EvolveStoneDrop", new Vector2(3, 5)).GetOrAdd<EvolveStoneDrop>();
        stone.GrantAndShow(kind: 1);
        // The stone is already counted before it has fallen. The later check makes sure that the
        // end of the fall does not add another.
        Assert.Equal(before + 1, Stones());
        Run(4);
        Assert.Equal((before + 1, false), (Stones(), stone.GameObject.IsActive));
    }

    /// <summary>
    /// Comes is the expected number of quest items. "goes on" is the control case: its 0 shows that
    /// the pickup does not reach the player by itself in the time the test waits. The test receives
    /// only the key and looks up the rest here.
    /// </summary>
    static readonly Dictionary<string, (string Scene, Action End, int Comes)> Ends = new()
    {
        ["goes on"] = ("Campaign", static () => { }, 0),
        ["is won"] = ("Campaign", static () => BattleManager.Instance.OnFieldCleared(), 1),
        ["is over by the clock"] = (
            "TournamentBattle",
            static () => BattleManager.Instance.TournamentResult.EndWithTournament(),
            1
        ),
        ["is won by a rival"] = ("TwoPlayerMatch", static () => MatchBattleEnd.EndBattle(MatchOutcome.Lost), 1),
    };

    public static TheoryData<string> WaysToEnd => [.. Ends.Keys];

    /// <summary>
    /// The ship leaves before the falling pickups reach it, and the player may close the window even sooner.
    /// </summary>
    [Theory, MemberData(nameof(WaysToEnd))]
    public void Falling_pickups_are_collected_automatically_once_the_battle_has_ended(string end)
    {
        foreach (bool isClosed in new[] { false, true })
        {
            // Each round needs a new player, because the same count is expected both times and an
            // item from the first round would make it 2.
            TestProfile.CreatePlayer();
            TestBattle.Begin(4, Ends[end].Scene);
            Pools.Spawn("QuestItemDrop", new Vector2(3, -6));
            Ends[end].End();
            if (isClosed)
                World.Quit();
            else
                Run(3);
            Assert.Equal(Ends[end].Comes, HuntProgress.Items);
        }
    }

    [Fact]
    public void Evolve_stone_icon_in_the_loadout_fades_after_the_boss_has_dropped_its_stone()
    {
        // Level 8 is reached but has no star yet, so its boss still has a stone to give.
        ProtectedData.Set(SaveKeys.CampaignLevel, 8);
        ProtectedData.Set(SaveKeys.LevelStars + 8, 0);
        TestBattle.Begin(8);
        LoadoutPopup loadout = LoadoutPopup.Instance;
        loadout.Show(false);
        Run(0.5f);
        Assert.Equal((true, 1), (loadout.Campaign.BossStoneHint.IsActiveSelf, loadout.Campaign.BossStoneImage.Color.A));
        new BossDrops(Pools.Spawn<Enemy>("Enemies/WaveEnemy", new Vector2(0, 3))).TryDropStone();
        loadout.Campaign.Refresh();
        // The hint stays visible after the drop, and only the image becomes more transparent.
        Assert.True(loadout.Campaign is { BossStoneHint.IsActiveSelf: true, BossStoneImage.Color.A: < 0.5f });
    }

    /// <summary>The revive offer stays open longer than pickups take to fall.</summary>
    [Fact]
    public void Falling_pickups_wait_while_a_revive_is_offered()
    {
        TestBattle.Begin(4);
        GameObject[] fallen =
        [
            .. new[] { "QuestItemDrop", "Pickup", "DronePickup" }.Select(static kind =>
                Pools.Spawn(kind, new Vector2(2, 2))
            ),
            Templates.Create("Enemies/EscapePod"),
        ];
        fallen[3].Transform.Position = new Vector2(-2, -5);
        // Protection could keep the ship alive, and without its loss no revive would be offered.
        PlayerShip.Instance.Protection.Clear();
        PlayerShip.Instance.Die(true);
        Run(9);
        Assert.True(BattleScreen.Instance!.ReviveDialog.IsOpen);
        // An object may leave by being deactivated or by being destroyed, so existence is checked
        // before the active flag.
        Assert.All(fallen, static thing => Assert.True(thing.Exists() && thing.IsActive));
        BattleManager.Instance.Revive();
        Run(7);
        Assert.All(fallen, static thing => Assert.False(thing.Exists() && thing.IsActive));
    }
}
