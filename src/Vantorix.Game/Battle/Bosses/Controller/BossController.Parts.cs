namespace Vantorix.Game;

// What the boss loses when one of its parts is destroyed.
public partial class BossController
{
    /// <summary>The living parts that each shot needs, by phase and shot.</summary>
    public readonly Dictionary<(int Phase, int Shot), List<BossPart>> PartsByShot = [];

    /// <summary>The living parts that fire the main shot, by phase.</summary>
    public readonly Dictionary<int, List<BossPart>> MainShotPartsByPhase = [];

    /// <summary>Whether the death of a part cancels running shots that end with an animation.</summary>
    public bool ShouldPartDeathCancelShots = true;

    /// <summary>Seconds between the destruction of a part and the return of the shot that it blocked.</summary>
    public float BlockedShotReturnDelay = 5;

    /// <summary>Raised when the last part that keeps up the shield is destroyed.</summary>
    public Signal OnShieldDown { get; } = new();

    List<BossPart> MainShotPartsOf(int phase)
    {
        if (!MainShotPartsByPhase.TryGetValue(phase, out List<BossPart>? parts))
            MainShotPartsByPhase[phase] = parts = [];
        return parts;
    }

    List<BossPart> PartsNeededFor(int phase, int shot)
    {
        if (!PartsByShot.TryGetValue((phase, shot), out List<BossPart>? parts))
            PartsByShot[(phase, shot)] = parts = [];
        return parts;
    }

    /// <summary>Called when a part is destroyed. Takes everything from the boss that depended on it.</summary>
    public override void OnChildDie(BossPart child)
    {
        if (BodyAnimator?.HasParameter(child.Name) == true)
            BodyAnimator.SetBool(child.Name, false);
        if (ShouldPartDeathCancelShots)
            CancelAnimatedShots();
        if (JumpParts.Remove(child) && JumpParts.Count == 0)
            DisableJumping();
        if (ShieldGenerators.Remove(child) && ShieldGenerators.Count == 0)
            LoseShield();
        child.OnDied.Raise();
        if (child.MainShotPhase >= 0)
            MainShotPartsOf(child.MainShotPhase).Remove(child);
        string clip = CurrentClipName;
        foreach (int shot in child.ShotsLostOnDeath)
            RemovePartFromShot(child, shot, clip);
        DisableStatesOf(child);
        UnblockShot(child);
        PlayPartDeathState(child, clip);
        AdvanceIfPhaseOver();
        foreach (string path in child.StatePathsDisabledOnDeath)
            EventReceiver?.OnDisableState(path);
    }

    /// <summary>The boss loses a shot with the last part that the shot needs.</summary>
    /// <param name="clip">The clip that the boss was playing when the part was destroyed.</param>
    void RemovePartFromShot(BossPart child, int shot, string clip)
    {
        List<BossPart> remainingParts = PartsNeededFor(child.OwnPhase, shot);
        remainingParts.Remove(child);
        if (remainingParts.Count > 0 || child.OwnPhase >= AvailableShotsByPhase.Count)
            return;
        bool wasAvailable = AvailableShotsByPhase[child.OwnPhase].Remove(shot);
        if (!wasAvailable)
            return;
        string state = $"P{child.OwnPhase}_S{shot}";
        if (BodyAnimator?.HasParameter(state) == true)
            BodyAnimator.SetBool(state, false);
        string endState = CurrentShotState + "_Out";
        if (child.ShouldStopShotOnDeath && shot == CurrentShot && clip != endState)
            BodyAnimator?.Play(endState);
        FillShotBag();
    }

    void DisableStatesOf(BossPart child)
    {
        if (child.OwnAnimator is not { } animator)
            return;
        foreach (int shot in child.ShotStatesDisabledOnDeath)
        {
            EventReceiver?.DisableStateOf(animator, $"P{child.OwnPhase}_S{shot}");
            EventReceiver?.DisableStateOf(animator, $"P{child.OwnPhase}_S{shot}_Fire");
        }
    }

    /// <summary>Gives the boss back, after some time, the shot that it could not fire while the part lived.</summary>
    void UnblockShot(BossPart child)
    {
        int phase = child.OwnPhase;
        int shot = child.ShotUnblockedOnDeath;
        if (shot < 0 || phase < 0 || phase >= BlockedShotsByPhase.Count)
            return;
        bool isBlocked = BlockedShotsByPhase[phase].Contains(shot);
        if (!isBlocked)
            return;
        Tween.Delay(
            BlockedShotReturnDelay,
            () =>
            {
                if (CurrentPhase == phase)
                    BlockedShotsByPhase[phase].Remove(shot);
            },
            this
        );
    }

    void PlayPartDeathState(BossPart child, string clip)
    {
        if (child.StatePlayedOnDeath == "")
            return;
        if (child.IsDeathOnOwnAnimator && child.OwnAnimator is { } animator)
            animator.Play(child.StatePlayedOnDeath);
        else if (clip != child.StatePlayedOnDeath)
            BodyAnimator?.Play(child.StatePlayedOnDeath);
    }
}
