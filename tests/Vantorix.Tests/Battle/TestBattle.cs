namespace Vantorix.Tests;

/// <summary>Starts a real battle scene and runs it until the ship is in play.</summary>
static class TestBattle
{
    public static BattleManager Begin(int level = 1, string scene = "Campaign", Action? beforeLoading = null)
    {
        TestProfile.CreatePlayer();
        CurrentBattle.Level = level;
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        CurrentBattle.IsPaused =
            ActiveBoosters.HasExtraLife =
            ActiveBoosters.HasBomb =
            ActiveBoosters.HasShield =
            CurrentBattle.IsShieldOrBombActive =
                false;
        ActiveBoosters.SlowMotionSeconds = 0;
        BattleEquipment.StartShip = 1;
        beforeLoading?.Invoke();
        Scenes.Load(scene);
        GameTest.Run(1.8f);
        return BattleManager.Instance;
    }
}
