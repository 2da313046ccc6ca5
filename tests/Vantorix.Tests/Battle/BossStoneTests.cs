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

    /// <summary>The ship leaves sooner than they reach it, and the player may be quicker still.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void What_still_falls_comes_along_once_the_battle_is_won(bool isWon, bool isClosed)
    {
        TestBattle.Begin(4);
        Pools.Spawn("BonusQuest", new Vector2(3, -6));
        if (isWon)
            GameManager.Instance.ClearField();
        if (isClosed)
            World.Quit();
        else
            TestShip.Run(3);
        Assert.Equal(isWon ? 1 : 0, ItemManager.GetItemWeekyQuest());
    }

    [Fact]
    public void A_bosss_stone_fades_in_the_loadout_once_he_has_left_it()
    {
        TestBattle.Begin(8, before: static () =>
        {
            DecodeData.Set(GAMESTATE.LEVEL, 8);
            DecodeData.Set(GAMESTATE.PASS_CAMPAIGN + 8, 0);
        });
        UICustomItem loadout = UICustomItem.Instance;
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
        ItemQuestController item = Pools.Spawn<ItemQuestController>("BonusQuest", new Vector2(2, 2));
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(true);
        TestShip.Run(4);
        Assert.Equal((true, true), (UIGameplay.instance!.isShowSaveMe, item.GameObject.Active));
        GameManager.Instance.Relife();
        TestShip.Run(5);
        Assert.False(item.GameObject.Active);
    }
}
