namespace Vantorix.Tests;

public class LoadoutExitTests
{
    /// <summary>A beginner's way leads into the next battle, but not into a wall.</summary>
    [Theory]
    [InlineData(50, false)]
    [InlineData(0, true)]
    public void Without_energy_there_is_a_way_back(int energy, bool hasWayBack)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(GAMESTATE.LEVEL, 2);
        DecodeData.Set(GAMESTATE.Energy_Time, energy);
        new GameObject("Battle").Add<UIGameplay>().Enabled = false;
        GameManager.levelScene = 2;
        UILoadout.Instance.Show(false);
        World.Tick();
        Assert.Equal(hasWayBack, UILoadout.Instance.btnClose.GameObject.ActiveSelf);
        World.Reset();
    }
}
