namespace Vantorix.Tests;

public class LoadoutExitTests
{
    /// <summary>Beginners are led straight into the next battle, but without energy they would be stuck.</summary>
    [Theory]
    [InlineData(50, false)]
    [InlineData(0, true)]
    public void Beginners_can_close_the_loadout_only_if_they_lack_the_energy_for_the_next_battle(
        int energy,
        bool hasWayBack
    )
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(SaveKeys.LEVEL, 2);
        DecodeData.Set(SaveKeys.Energy_Time, energy);
        new GameObject("Battle").Add<UIGameplay>().Enabled = false;
        GameManager.levelScene = 2;
        UILoadout.Instance.Show(false);
        World.Tick();
        Assert.Equal(hasWayBack, UILoadout.Instance.btnClose.GameObject.ActiveSelf);
        World.Reset();
    }
}
