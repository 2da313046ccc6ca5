namespace Vantorix.Game;

// The drops of the first battle, which are listed by the number of kills.
public partial class Enemy
{
    /// <summary>Drops a better ship once the tutorial's boss is being hit.</summary>
    protected void DropShipLesson()
    {
        if (!dropShipTutorial || !GameContext.Instance.isTutorial)
            return;
        dropShipTutorial = false;
        BonusController? ship = Drop(6);
        isForceDropBonus = true;
        if (ship != null)
            TutorialManager.Instance?.CheckShowTutorialWithItem(ship);
    }

    void DropTutorialPower()
    {
        GameContext lesson = GameContext.Instance;
        if (ItemManager.enemyDeathCount != ItemManager.spawnBonusIndex)
            return;
        bool isSecond = !lesson.firstWave && WaveNumber is not (3 or 5);
        List<int> kills = isSecond ? lesson.tutorialWave2BonusIndexConfig : lesson.tutorialWave1BonusIndexConfig;
        bool isFirst = kills[0] == ItemManager.enemyDeathCount;
        BonusController? pickup = Drop(isSecond && isFirst ? SuperPowerUp : PowerUp);
        isForceDropBonus = true;
        if (isFirst && WaveNumber <= 2 && pickup != null)
            TutorialManager.Instance?.CheckShowTutorialWithItem(pickup);
        if (lesson.nextBonusIndex < kills.Count)
        {
            ItemManager.spawnBonusIndex = kills[lesson.nextBonusIndex++];
            return;
        }
        lesson.nextBonusIndex = 0;
        lesson.firstWave = false;
    }
}
