using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// In a fight against a boss that has already dropped all its crystals, the ship deals 5 % more damage. A notice tells
/// the player.
/// </summary>
public class BossMasteryBonus : Component
{
    const float Factor = 1.05f;
    const float StartDelay = 2;
    const float NoticeSeconds = 2;

    static BossMasteryBonus? lastInstance;

    /// <summary>Null outside battles.</summary>
    public static BossMasteryBonus? Instance => lastInstance.Exists() ? lastInstance : null;

    internal static float DamageFactor => Instance is { IsOn: true } ? Factor : 1;

    public bool IsOn;
    public GameObject? Notice;

    protected override void Wake() => lastInstance = this;

    /// <summary>Starts the bonus soon, if the player has got all crystals of this boss.</summary>
    public void StartIfEarned(int boss)
    {
        if (CampaignRecords.HasBossDroppedAllCrystals(boss))
            StartRoutine(StartLater());
        else
            IsOn = false;
    }

    IEnumerator StartLater()
    {
        yield return Wait.Seconds(StartDelay);
        if (Notice == null)
            yield break;
        Notice.SetActive(true);
        IsOn = true;
        PlayerShip.Instance.ShowUpgradeFlash();
        yield return Wait.Seconds(NoticeSeconds);
        Notice.SetActive(false);
    }

    public void End() => IsOn = false;
}
