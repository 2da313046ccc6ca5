/*
 * Takes from the boss what a destroyed part gave it, such as jumping, the shield or shots.
 * OnChildDie runs all the steps in order and hands them the dead part. For a shot in the part's
 * disableShotsOnDes, the part leaves the list of those that the shot needs, and an empty list
 * takes the shot out of listPhaseShots. A death can also do the opposite and free a blocked shot
 * after a delay.
 */
namespace Vantorix.Game;

// What the boss loses when one of its parts is destroyed.
public partial class MGBossController
{
    /// <summary>The living parts that each shot needs, by phase and shot.</summary>
    public readonly Dictionary<(int Phase, int Shot), List<MGBaseModule>> listPhaseShotModules = [];

    /// <summary>The living parts that fire the main shot, by phase.</summary>
    public readonly Dictionary<int, List<MGBaseModule>> phaseMainShots = [];

    public bool childDesCancelDynShots = true;

    /// <summary>Seconds between the destruction of a part and the return of the shot that it blocked.</summary>
    public float enableShotDelay = 5;
    public Signal onShieldDown { get; } = new();

    /// <summary>
    /// Stores a new list at once, so that what callers add or remove is kept.
    /// </summary>
    List<MGBaseModule> MainShotPartsOf(int phase)
    {
        if (!phaseMainShots.TryGetValue(phase, out List<MGBaseModule>? parts))
            phaseMainShots[phase] = parts = [];
        return parts;
    }

    List<MGBaseModule> PartsNeededFor(int phase, int shot)
    {
        if (!listPhaseShotModules.TryGetValue((phase, shot), out List<MGBaseModule>? parts))
            listPhaseShotModules[(phase, shot)] = parts = [];
        return parts;
    }

    public override void OnChildDie(MGBaseModule child)
    {
        if (anim?.HasParameter(child.Name) == true)
            anim.SetBool(child.Name, false);
        if (childDesCancelDynShots)
            CancelAllDynamicShots();
        // Remove is true only for a part that was listed, so no other death ends the jumping, even
        // if the list is empty.
        if (jumpers.Remove(child) && jumpers.Count == 0)
            DisableJumping();
        if (shieldGens.Remove(child) && shieldGens.Count == 0)
            LoseShield();
        child.invokeOnDes.Raise();
        if (child.phaseMainShot >= 0)
            MainShotPartsOf(child.phaseMainShot).Remove(child);
        // Read before the steps below can play another state, so that they compare with the clip
        // from the moment of death.
        string clip = currentClipName;
        foreach (int shot in child.disableShotsOnDes)
            RemovePartFromShot(child, shot, clip);
        ExcludeStates(child);
        UnlockShot(child);
        PlayOnDeath(child, clip);
        CheckPhaseOver();
        foreach (string path in child.disablePathStateOnDes)
            animEvent?.OnDisableAnimator(path);
    }

    /// <summary>
    /// If parts A and B both fire shot 2 of phase 1, the death of A leaves it available; that of B
    /// removes it and sets P1_S2 to false.
    /// </summary>
    void RemovePartFromShot(MGBaseModule child, int shot, string clip)
    {
        List<MGBaseModule> remainingParts = PartsNeededFor(child.myPhase, shot);
        remainingParts.Remove(child);
        if (remainingParts.Count > 0 || child.myPhase >= listPhaseShots.Count)
            return;
        bool wasAvailable = listPhaseShots[child.myPhase].Remove(shot);
        if (!wasAvailable)
            return;
        string state = $"P{child.myPhase}_S{shot}";
        if (anim?.HasParameter(state) == true)
            anim.SetBool(state, false);
        // Cuts the lost shot short only if it is the current one and not already in its exit
        // state.
        if (child.autoDesAnim && shot == currentShotTypeIndex && clip != currentShotTypeName + "_Out")
            anim?.Play(currentShotTypeName + "_Out");
        InitPhaseShotRandom();
    }

    void ExcludeStates(MGBaseModule child)
    {
        if (child.directAnim is not { } animator)
            return;
        foreach (int shot in child.disableAnimStateOnDes)
        {
            animEvent?.ExcludeChildAnimState(animator, $"P{child.myPhase}_S{shot}");
            animEvent?.ExcludeChildAnimState(animator, $"P{child.myPhase}_S{shot}_Fire");
        }
    }

    void UnlockShot(MGBaseModule child)
    {
        int phase = child.myPhase;
        int shot = child.enableShotOnDes;
        if (shot < 0 || phase < 0 || phase >= tmpDisabledShots.Count || !tmpDisabledShots[phase].Contains(shot))
            return;
        Tween.Delay(
            enableShotDelay,
            () =>
            {
                // If the phase has changed during the delay, the shot stays in the old phase's
                // list.
                if (currentPhase == phase)
                    tmpDisabledShots[phase].Remove(shot);
            },
            this
        );
    }

    /// <summary>
    /// The clip is compared only for the boss's animator; a part's own animator plays the state
    /// regardless.
    /// </summary>
    void PlayOnDeath(MGBaseModule child, string clip)
    {
        if (child.playAnimOnDes == "")
            return;
        if (child.useDirectDesAnim && child.directAnim is { } animator)
            animator.Play(child.playAnimOnDes);
        else if (clip != child.playAnimOnDes)
            anim?.Play(child.playAnimOnDes);
    }
}
