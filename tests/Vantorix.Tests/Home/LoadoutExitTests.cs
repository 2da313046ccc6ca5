namespace Vantorix.Tests;

public class LoadoutExitTests : GameTest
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
        ProtectedData.Set(SaveKeys.CampaignLevel, 2);
        ProtectedData.Set(SaveKeys.Energy, energy);
        new GameObject("Battle").Add<BattleScreen>().Enabled = false;
        CurrentBattle.Level = 2;
        LoadoutPopup.Instance.Show(false);
        World.RunFrame();
        Assert.Equal(hasWayBack, LoadoutPopup.Instance.CloseButton.GameObject.IsActiveSelf);
    }
}
