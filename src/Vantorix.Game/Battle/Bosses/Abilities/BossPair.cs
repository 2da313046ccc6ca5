using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Links a boss to another one that fights beside it. When one of them dies, the survivor is either replaced by a
/// stronger clone or grieves.
/// </summary>
public sealed class BossPair : Component
{
    public BossController Other = null!;

    /// <summary>An inactive boss that replaces the survivor; null if the survivor grieves.</summary>
    public GameObject? StrongerClone;

    bool hasOtherDied;

    BossController Boss => Get<BossController>()!;

    /// <summary>Whether the boss is about to leave the fight, but its clone has not yet appeared.</summary>
    public bool IsWaitingForClone => hasOtherDied && StrongerClone is { IsActiveSelf: false };

    /// <param name="strongerClone">An inactive boss that replaces the survivor; null if the survivor grieves.</param>
    public static void Link(BossController first, BossController second, GameObject? strongerClone)
    {
        Link(first, second);
        Link(second, first);

        void Link(BossController boss, BossController other)
        {
            BossPair pair = boss.GetOrAdd<BossPair>();
            pair.Other = other;
            pair.StrongerClone = strongerClone;
        }
    }

    /// <summary>
    /// Called when this boss dies. If it has a death animation, this is called at the start and at the end of that.
    /// </summary>
    public void OnDeath()
    {
        if (Other.Exists() && !Other.IsDying)
            Other.GetOrAdd<BossPair>().OnOtherDeath();
    }

    void OnOtherDeath()
    {
        if (hasOtherDied)
            return;
        hasOtherDied = true;
        if (StrongerClone.Exists())
            StartRoutine(ReplaceWithClone());
        else
            Boss.GetOrAdd<BossGrief>().Begin();
    }

    IEnumerator ReplaceWithClone()
    {
        const float TemporaryDamageFactor = 0.5f;
        Boss.Mover?.ReturnToStart();
        Boss.SetDamageTakenFactor(TemporaryDamageFactor);
        yield return Wait.Seconds(1);
        if (!StrongerClone.Exists() || StrongerClone.GetInChildren<BossController>(inactive: true) is not { } clone)
            yield break;
        GameObject survivor = Boss.RemovalRoot;
        StrongerClone.Transform.SetParent(survivor.Transform.Parent);
        StrongerClone.Transform.Position = Vector2.Zero;
        TakeOver(clone);
        StrongerClone.SetActive(true);
        clone.GetOrAdd<BossGrief>().Begin();
        survivor.SetActive(false);
    }

    /// <summary>
    /// Lets the clone take over from the survivor. It dies as a whole, and no time limit ends its phases.
    /// </summary>
    void TakeOver(BossController clone)
    {
        clone.CanPartsDie = false;
        clone.CanCriticalPartsDie = true;
        clone.AreHealthBarsHidden = true;
        clone.RemoveTimeLimits();
        if (Get<RematchHelp>() is { } help)
            clone.Get<RematchHelp>()?.TakeOverFrom(help);
        clone.Transform.Position = Transform.Position;
        clone.Transform.Rotation = Transform.Rotation;
        if (clone.IsHealthPreset)
            clone.SetFullHealth(Boss.MaxHealth);
        else
            clone.Health = Boss.MaxHealth;
    }
}
