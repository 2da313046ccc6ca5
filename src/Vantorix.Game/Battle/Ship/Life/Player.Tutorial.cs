using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The ship cannot be lost in the first tutorial battle: it disappears for a second and returns where it was.
/// </summary>
public partial class Player
{
    public bool hasDiedOnTutorial;

    public void DieOnTutorial()
    {
        hasDiedOnTutorial = true;
        PlayDeadExplosion(false);
        savePosition = Transform.Position;
        GameObject.SetActive(false);
        // A second would last too long in the slow motion of a lesson.
        if (Math.Abs(Time.Scale - TutorialManager.SlowScale) < 1e-4f)
            ReviveOnTutorial();
        else
            Invoke(nameof(ReviveOnTutorial), 1);
    }

    public void ReviveOnTutorial()
    {
        hasDiedOnTutorial = false;
        Transform.Position = savePosition;
        GameManager.Instance.countMove = ShipPhase.InPlay;
        GameObject.SetActive(true);
        ActivateSafeZone();
    }

    /// <summary>Whether this is a new player, whose first screen is the tutorial battle.</summary>
    public static bool IsFirstTutorial() =>
        MGEncryptedData.GetInt("firstTutorialPass", 0) == 0 && DecodeData.Get(SaveKeys.LEVEL, 0) == 0;

    public static void PassFirstTutorial()
    {
        GameContext.Instance.isTutorial = false;
        ItemManager.powerUp = ItemManager.superPower = false;
        ItemManager.numPower = ItemManager.numSuper = 0;
        MGEncryptedData.SetInt(SaveKeys.LEVEL_COPY, 2);
        DecodeData.Set(SaveKeys.LEVEL, 2);
        MGEncryptedData.SetInt("firstTutorialPass", 1);
    }
}
