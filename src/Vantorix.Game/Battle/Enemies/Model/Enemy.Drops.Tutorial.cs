/*
 * Drops the tutorial's pickups at set moments instead of by chance. DropTutorialShip works once
 * per set flag, while DropTutorialPower waits until the wave's kill count equals BonusKillNumber
 * and then takes the next number from the kill list in GameContext. Both set HasDropped, which
 * makes DropPickup() skip the ordinary rules.
 */
namespace Vantorix.Game;

// The drops of the first battle. GameContext lists after how many kills they come.
public partial class Enemy
{
    /// <summary>Drops a better ship once the tutorial's boss is being hit.</summary>
    protected void DropTutorialShip()
    {
        if (!ShouldDropTutorialShip || !GameContext.Instance.IsTutorial)
            return;
        ShouldDropTutorialShip = false;
        Pickup? ship = DropPickup(Pickup.TypeOfShip(7));
        HasDropped = true;
        if (ship != null)
            BattleTutorial.Instance?.PreparePickupLesson(ship);
    }

    void DropTutorialPower()
    {
        if (DropCounters.WaveKillCount != DropCounters.BonusKillNumber)
            return;
        GameContext tutorial = GameContext.Instance;
        bool isSecondWave = !tutorial.IsFirstTutorialWave && WaveNumber is not (3 or 5);
        List<int> kills = isSecondWave ? tutorial.SecondTutorialWaveBonusKills : tutorial.FirstTutorialWaveBonusKills;
        bool isFirstDrop = kills[0] == DropCounters.WaveKillCount;
        Pickup? pickup = DropPickup(isSecondWave && isFirstDrop ? SuperMode : PowerUp);
        HasDropped = true;
        if (isFirstDrop && WaveNumber <= 2 && pickup != null)
            BattleTutorial.Instance?.PreparePickupLesson(pickup);
        if (tutorial.NextTutorialBonusIndex < kills.Count)
        {
            // With kills at 5 and 12 and the index at 1, the drop at 5 sets the number to 12 and
            // the index to 2. The drop at 12 then finds the list used up and resets the index for
            // the next list.
            DropCounters.BonusKillNumber = kills[tutorial.NextTutorialBonusIndex++];
            return;
        }
        tutorial.NextTutorialBonusIndex = 0;
        tutorial.IsFirstTutorialWave = false;
    }
}
