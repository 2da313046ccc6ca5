namespace Vantorix.Game;

// The drops of the first battle, which are listed by the number of kills.
public partial class Enemy
{
    /// <summary>Drops a better ship once the tutorial's boss is being hit.</summary>
    protected void DropTutorialShip()
    {
        if (!dropShipTutorial || !GameContext.Instance.isTutorial)
            return;
        dropShipTutorial = false;
        BonusController? ship = Drop(BonusController.TypeOfShip(7));
        isForceDropBonus = true;
        if (ship != null)
            TutorialManager.Instance?.CheckShowTutorialWithItem(ship);
    }

    void DropTutorialPower()
    {
        GameContext tutorial = GameContext.Instance;
        if (ItemManager.enemyDeathCount != ItemManager.spawnBonusIndex)
            return;
        bool isSecondWave = !tutorial.firstWave && WaveNumber is not (3 or 5);
        List<int> kills = isSecondWave
            ? tutorial.tutorialWave2BonusIndexConfig
            : tutorial.tutorialWave1BonusIndexConfig;
        bool isFirstDrop = kills[0] == ItemManager.enemyDeathCount;
        BonusController? pickup = Drop(isSecondWave && isFirstDrop ? SuperPowerUp : PowerUp);
        isForceDropBonus = true;
        if (isFirstDrop && WaveNumber <= 2 && pickup != null)
            TutorialManager.Instance?.CheckShowTutorialWithItem(pickup);
        if (tutorial.nextBonusIndex < kills.Count)
        {
            ItemManager.spawnBonusIndex = kills[tutorial.nextBonusIndex++];
            return;
        }
        tutorial.nextBonusIndex = 0;
        tutorial.firstWave = false;
    }
}
