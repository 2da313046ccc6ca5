namespace Vantorix.Tests;

/// <summary>Starts a real battle scene and runs it until the ship is in play.</summary>
static class TestBattle
{
    public static GameManager Begin(int level = 1, string scene = "Level", Action? before = null)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        GameManager.levelScene = level;
        GameManager.difficultLevelCampaign = 0;
        ItemManager.isPause =
            ItemManager.life =
            ItemManager.activeBoom =
            ItemManager.activeInvi =
            ItemManager.isInvi =
                false;
        ItemManager.maxTimeFuel = 0;
        ItemManager.startShip = 0;
        before?.Invoke();
        Scenes.Load(scene);
        TestShip.Run(1.8f);
        return GameManager.Instance;
    }
}
