namespace Vantorix.Tests;

public class TryEvolveTests
{
    /// <summary>
    /// The evolved forms are only lent. However the trial ends, an owned ship has its own evolve level again.
    /// </summary>
    [Fact]
    public void Trial_flight_shows_all_evolved_forms_and_restores_the_own_one_afterwards()
    {
        const int Ship = 5;
        const int Own = 2;
        TestBattle.Begin(
            0,
            before: static () =>
            {
                ItemManager.SetShipUnlockEvolve(Ship, Own);
                ItemManager.UpdateEvolve();
                ItemManager.shipTryNow = Ship;
            }
        );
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
        Assert.Equal(
            (Own, false),
            (ItemManager.evolveLevel[Ship - 1], GameObject.FindFirst<TryEvolve>()!.button.Active)
        );
    }

    /// <summary>The pilots of the last battle are still active, and some of them send another ship.</summary>
    [Fact]
    public void Ship_pickup_does_not_change_the_ship_of_a_trial_flight()
    {
        TestBattle.Begin(0, before: static () => ItemManager.shipTryNow = 5);
        BonusController pickup = Pools.Spawn<BonusController>("Bonus", new(0, 3));
        pickup.SetType(BonusController.TypeOfShip(2));
        pickup.ApplyBonus();
        Assert.Equal(ShipIndex.Ship5, PlayerController.Instance.typeBull);
        ItemManager.shipTryNow = 0;
    }
}
