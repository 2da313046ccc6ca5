namespace Vantorix.Tests;

public class TryEvolveTests
{
    /// <summary>The forms are lent: the ship's owner finds it as he left it, however the trial ends.</summary>
    [Fact]
    public void A_tried_ship_shows_its_forms_and_keeps_none()
    {
        const int Ship = 5, Own = 2;
        TestBattle.Begin(0, before: static () =>
        {
            ItemManager.SetShipUnlockEvolve(Ship, Own);
            ItemManager.UpdateEvolve();
            ItemManager.shipTryNow = Ship;
        });
        TryEvolve trial = GameObject.FindFirst<TryEvolve>()!;
        Assert.Equal((true, 0, 0), (trial.button.Active, trial.levelEvolveTry, Player.Instance.evolveLevel));
        for (int tap = 0; tap < 5; tap++)
            trial.ClickTryEvolve();
        Assert.Equal(3, ItemManager.evolveLevel[Ship - 1]);
        TestShip.Run(6);
        Assert.True(Player.Instance.IsEvolving);
        ItemManager.shipTryNow = 0;
        Scenes.Load("Level");
        GameManager.levelScene = 1;
        TestShip.Run(1);
        Assert.Equal((Own, false), (ItemManager.evolveLevel[Ship - 1], GameObject.FindFirst<TryEvolve>()!.button.Active));
    }

    /// <summary>The crew of the last battle is still aboard, and some send another one along.</summary>
    [Fact]
    public void A_trial_keeps_its_ship()
    {
        TestBattle.Begin(0, before: static () => ItemManager.shipTryNow = 5);
        BonusController pickup = Pools.Spawn<BonusController>("Bonus", new(0, 3));
        pickup.SetType(1);
        pickup.ApplyBonus();
        Assert.Equal(4, PlayerController.Instance.typeBull);
        ItemManager.shipTryNow = 0;
    }
}
