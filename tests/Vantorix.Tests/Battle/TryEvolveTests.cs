namespace Vantorix.Tests;

public class TryEvolveTests
{
    /// <summary>The forms are lent: the ship's owner finds it as he left it, however the trial ends.</summary>
    [Fact]
    public void A_tried_ship_shows_its_forms_and_keeps_none()
    {
        const int Ship = 5;
        TestBattle.Begin(0, before: static () => ItemManager.shipTryNow = Ship);
        TryEvolve trial = GameObject.FindFirst<TryEvolve>()!;
        Assert.True(trial.button.Active);
        for (int tap = 0; tap < 5; tap++)
            trial.ClickTryEvolve();
        Assert.Equal(3, ItemManager.evolveLevel[Ship - 1]);
        TestShip.Run(6);
        Assert.True(Player.Instance.IsEvolving);
        ItemManager.shipTryNow = 0;
        TestBattle.Begin(1);
        Assert.Equal((0, false), (ItemManager.evolveLevel[Ship - 1], GameObject.FindFirst<TryEvolve>()!.button.Active));
    }
}
