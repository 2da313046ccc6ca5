using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The ship cannot be lost in the first tutorial battle: it disappears for a second and returns where it was.
/// </summary>
public partial class PlayerShip
{
    const string TutorialPassedKey = "firstTutorialPass";

    /// <summary>Whether the ship has been destroyed and not returned yet.</summary>
    public bool HasDiedOnTutorial;

    public void DieOnTutorial()
    {
        HasDiedOnTutorial = true;
        PlayDeathExplosion(rewind: false);
        TutorialRevivePosition = Transform.Position;
        GameObject.SetActive(false);
        bool isInSlowMotion = Math.Abs(Time.Speed - BattleTutorial.SlowMotionScale) < 1e-4f;
        // A second would last too long in the slow motion of a lesson.
        if (isInSlowMotion)
            ReviveOnTutorial();
        else
            CallLater(nameof(ReviveOnTutorial), 1);
    }

    public void ReviveOnTutorial()
    {
        HasDiedOnTutorial = false;
        Transform.Position = TutorialRevivePosition;
        BattleManager.Instance.FlightPhase = FlightPhase.InPlay;
        GameObject.SetActive(true);
        SafeZone.Activate();
    }

    /// <summary>Whether this is a new player, whose first screen is the tutorial battle.</summary>
    public static bool IsNewPlayer() =>
        SaveData.GetInt(TutorialPassedKey, 0) == 0 && ProtectedData.Get(SaveKeys.CampaignLevel, 0) == 0;

    /// <summary>Takes back the boosters that were lent for the tutorial battle, and opens level 2.</summary>
    public static void CompleteFirstTutorial()
    {
        GameContext.Instance.IsTutorial = false;
        ActiveBoosters.HasPowerBooster = ActiveBoosters.HasSuperBooster = false;
        BoosterStock.PowerBoosters = BoosterStock.SuperBoosters = 0;
        SaveData.SetInt(SaveKeys.CampaignLevelCopy, 2);
        ProtectedData.Set(SaveKeys.CampaignLevel, 2);
        SaveData.SetInt(TutorialPassedKey, 1);
    }
}
