namespace Vantorix.Tests;

public class BossStoneTests
{
    /// <summary>There is one of it in the whole game, and it falls for two seconds.</summary>
    [Fact]
    public void A_bosss_stone_is_the_players_whether_he_catches_it_or_not()
    {
        TestBattle.Begin(4);
        int Stones() => Enumerable.Range(1, 10).Sum(ItemManager.GetEvolveStone);
        int before = Stones();
        ItemEvolveController stone = Pools.Spawn("BonusEvolve", new Vector2(3, 5)).GetOrAdd<ItemEvolveController>();
        stone.SetInfoStone(isDropByBoss: true);
        Assert.Equal(before + 1, Stones());
        TestShip.Run(4);
        Assert.Equal((before + 1, false), (Stones(), stone.GameObject.Active));
    }

    static readonly Dictionary<string, (string Scene, Action End, int Comes)> Ends = new()
    {
        ["goes on"] = ("Level", static () => { }, 0),
        ["is won"] = ("Level", static () => GameManager.Instance.ClearField(), 1),
        ["is over by the clock"] = ("GameTournament", static () => GameManager.Instance.EndByClock(), 1),
        ["is won by a rival"] = ("MultiPlayerGame", static () => GameManager.Instance.EndMatch(MatchOutcome.Lost), 1),
    };

    public static TheoryData<string> WaysToEnd => [.. Ends.Keys];

    /// <summary>The ship leaves sooner than they reach it, and the player may be quicker still.</summary>
    [Theory, MemberData(nameof(WaysToEnd))]
    public void What_still_falls_comes_along_once_the_battle(string end)
    {
        foreach (bool isClosed in new[] { false, true })
        {
            TestBattle.Begin(4, Ends[end].Scene);
            Pools.Spawn("BonusQuest", new Vector2(3, -6));
            Ends[end].End();
            if (isClosed)
                World.Quit();
            else
                TestShip.Run(3);
            Assert.Equal(Ends[end].Comes, ItemManager.GetItemWeeklyQuest());
        }
    }

    [Fact]
    public void A_bosss_stone_fades_in_the_loadout_once_he_has_left_it()
    {
        TestBattle.Begin(8, before: static () =>
        {
            DecodeData.Set(GAMESTATE.LEVEL, 8);
            DecodeData.Set(GAMESTATE.PASS_CAMPAIGN + 8, 0);
        });
        UILoadout loadout = UILoadout.Instance;
        loadout.Show(false);
        TestShip.Run(0.5f);
        Assert.Equal((true, 1), (loadout.stoneBonus.ActiveSelf, loadout.imgStoneBonus.Color.A));
        Pools.Spawn<Enemy>("EnemyNew", new Vector2(0, 3)).SpawnEvolveStoneByBoss();
        loadout.UpdateUI();
        Assert.True(loadout is { stoneBonus.ActiveSelf: true, imgStoneBonus.Color.A: < 0.5f });
    }

    /// <summary>The offer stands longer than it takes to fall.</summary>
    [Fact]
    public void What_falls_is_still_there_for_who_takes_another_life()
    {
        TestBattle.Begin(4);
        GameObject[] fallen = [.. new[] { "BonusQuest", "Bonus", "BonusMini" }.Select(static kind => Pools.Spawn(kind, new Vector2(2, 2))), Templates.Create("EscapePod")];
        fallen[3].Transform.Position = new Vector2(-2, -5);
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(true);
        TestShip.Run(9);
        Assert.True(UIGameplay.instance!.isShowSaveMe);
        Assert.All(fallen, static thing => Assert.True(thing.IsAlive() && thing.Active));
        GameManager.Instance.Revive();
        TestShip.Run(7);
        Assert.All(fallen, static thing => Assert.False(thing.IsAlive() && thing.Active));
    }
}
