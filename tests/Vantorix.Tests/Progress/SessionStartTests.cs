namespace Vantorix.Tests;

public class PlayerStateTests : GameTest
{
    static void Begin()
    {
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
    }

    [Fact]
    public void New_player_starts_with_three_ships_and_one_pair_of_wings()
    {
        Begin();
        Assert.Equal(
            [1, 1, 1, 0],
            Enumerable.Range(1, 4).Select(static ship => ProtectedData.Get("SpaceShipDC" + ship))
        );
        Assert.Equal(
            (1, true, 3),
            (EquippedLooks.GetWing(), PlayerHangar.IsWingOwned(1), PlayerHangar.GetBestUnmergedShip())
        );
        World.Quit();
        Assert.Equal(0, SaveData.GetInt("session", -1));
    }

    [Theory]
    [InlineData(172, 3, 173)]
    [InlineData(172, 0, 172)]
    [InlineData(171, 3, 171)]
    public void Player_who_had_finished_the_old_campaign_can_go_on_to_the_next_level(int level, int stars, int now)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        ProtectedData.Set(SaveKeys.LevelStars + 172, stars);
        Begin();
        Begin();
        Assert.Equal(now, ProtectedData.Get(SaveKeys.CampaignLevel));
    }

    [Fact]
    public void Ship_upgrades_from_an_old_save_file_are_converted_only_once()
    {
        ProtectedData.Set("PowerUpShipDC5", 25);
        ProtectedData.Set("LimitPowerDC5", 7);
        Begin();
        ProtectedData.Set("PowerUpShipDC25", 12);
        Begin();
        Assert.Equal((12, 8), (ProtectedData.Get("PowerUpShipDC25"), ProtectedData.Get("LimitPowerDC25")));
    }

    [Fact]
    public void Energy_stays_within_its_limits_and_only_rested_pilots_are_active()
    {
        PilotManager.SetCaptain(3);
        PilotManager.SetCoPilot(1, 4);
        PilotManager.AddEnergy(4, -45, 0);
        PlayerEnergy.PayUnchecked(10);
        Assert.Equal(
            (90, true, false),
            (PlayerEnergy.GetAmount(), BattleEquipment.IsCaptainActive, BattleEquipment.IsCoPilot1Active)
        );
        Assert.False(PlayerEnergy.TryPay(91));
        PlayerEnergy.Add(5000, EnergySource.Iap);
        Assert.Equal(999, PlayerEnergy.GetAmount());
    }

    [Fact]
    public void Stone_bonus_of_the_own_ship_is_spread_over_all_kinds_once_its_limit_is_reached()
    {
        StoneStock.CountDropped(1);
        GameRandom.Seed(5);
        int[] drops = new int[11];
        for (int i = 0; i < 20000; i++)
            drops[StoneLottery.PickForBattle(1)]++;
        Assert.InRange(drops[1], 3700, 4300);
        Assert.InRange(drops[8], 100, 300);
    }
}
