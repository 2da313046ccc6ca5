using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Receives the animation events for the parts of a boss: their animations, drawing order, hit boxes, scripts and aim.
/// A path leads to a part below the boss's body.
/// </summary>
public sealed class BossPartEvents : BossEvents
{
    /// <summary>Animators of the parts that have clips of their own.</summary>
    public List<Animator> PartAnimators = [];

    /// <summary>Receivers of these parts; those next to <see cref="PartAnimators"/> if unset.</summary>
    public List<BossEventReceiver> PartReceivers = [];

    /// <summary>Parts that aim at the ship; all those below this object if unset.</summary>
    public List<PartAim> AimingParts = [];

    /// <summary>The states that <see cref="OnPlayStateAtPath"/> no longer plays, as "path|state".</summary>
    readonly HashSet<string> disabledStates = [];

    protected override void Wake()
    {
        if (AimingParts.Count == 0)
            AimingParts = GetAllInChildren<PartAim>(inactive: true);
        if (PartReceivers.Count == 0)
            PartReceivers =
            [
                .. PartAnimators
                    .Select(static animator => animator.Get<BossEventReceiver>())
                    .OfType<BossEventReceiver>(),
            ];
    }

    /// <summary>
    /// Plays a state on all <see cref="PartAnimators"/>. "state|2" only plays it on the one with index 2, and
    /// "state|rnd" on a random one.
    /// </summary>
    public void OnPlayStateOnParts(string stateAndPart)
    {
        bool isForOnePart = AnimationEventReceiver.SplitArgument(stateAndPart, out string state, out string chosenPart);
        if (!isForOnePart)
        {
            FindActiveParts().ForEach(part => part.Play(state));
        }
        else if (chosenPart == "rnd")
        {
            List<Animator> activeParts = FindActiveParts();
            if (activeParts.Count > 0)
                GameRandom.Pick(activeParts).Play(state);
        }
        else if (int.TryParse(chosenPart, CultureInfo.InvariantCulture, out int index))
        {
            if (index >= 0 && index < PartAnimators.Count)
                PartAnimators[index].Play(state);
        }
    }

    List<Animator> FindActiveParts() => PartAnimators.FindAll(static part => part.Exists() && part.GameObject.IsActive);

    /// <summary>Plays a state on the animator at a path: "path|state".</summary>
    public void OnPlayStateAtPath(string pathAndState)
    {
        if (
            Receiver.CanAct
            && !disabledStates.Contains(pathAndState)
            && Receiver.TryReadTarget(pathAndState, out Animator? part, out string state)
            && part.Enabled
        )
            part.Play(state);
    }

    /// <summary>Keeps <see cref="OnPlayStateAtPath"/> from playing a state for the rest of the fight.</summary>
    public void OnDisableStateAtPath(string pathAndState) => disabledStates.Add(pathAndState);

    /// <summary>Plays the state "Attack" on the animator at a path.</summary>
    public void OnPlayAttackAtPath(string path)
    {
        if (Receiver.CanAct)
            Receiver.FindComponent<Animator>(path)?.Play("Attack");
    }

    /// <summary>Plays a state on all members of the <see cref="AnimatorGroup"/> at a path: "path|state".</summary>
    public void OnPlayStateOnGroup(string pathAndState)
    {
        if (Receiver.CanAct && Receiver.TryReadTarget(pathAndState, out AnimatorGroup? group, out string state))
            group.Play(state);
    }

    public void OnSetAnimatorFlag(string name) => Boss?.BodyAnimator?.SetBool(name, true);

    public void OnClearAnimatorFlag(string name) => Boss?.BodyAnimator?.SetBool(name, false);

    public void OnRandomizeAnimatorVariable(int max) =>
        Boss?.BodyAnimator?.SetInt("rndVar", GameRandom.Range(0, max + 1));

    public void OnPlayScriptedAnimation(string path) => Receiver.FindComponent<ScriptedAnimation>(path)?.Play();

    /// <summary>Sets or clears a trigger: "path|trigger|true" or "path|trigger|false".</summary>
    public void OnSetAnimatorTrigger(string argument)
    {
        if (argument.Split('|') is not [var path, var trigger, var value, ..])
            return;
        if (Receiver.FindComponent<Animator>(path) is not { Enabled: true } part)
            return;
        part.SetBool(trigger, false);
        if (value == "true")
            part.SetTrigger(trigger);
    }

    /// <summary>Switches an animator on or off: "path|true" or "path|false".</summary>
    public void OnSetAnimatorEnabled(string argument)
    {
        if (Receiver.TryReadTarget(argument, out Animator? part, out string isOn))
            part.Enabled = isOn == "true";
    }

    public void OnPlayAnimationGroup(string path) => Receiver.FindComponent<AnimationGroup>(path)?.Play();

    public void OnStopAnimationGroup(string path) => Receiver.FindComponent<AnimationGroup>(path)?.Stop();

    public void OnSetSortingOrder(string pathAndOrder)
    {
        if (
            Receiver.TryReadTarget(pathAndOrder, out SpriteRenderer? renderer, out string order)
            && int.TryParse(order, CultureInfo.InvariantCulture, out int sortingOrder)
        )
            renderer.Order = sortingOrder;
    }

    /// <summary>Switches a collider on or off: "path|1" or "path|0".</summary>
    public void OnSetColliderEnabled(string argument)
    {
        if (Receiver.TryReadTarget(argument, out Collider? collider, out string isOn))
            collider.Enabled = isOn == "1";
    }

    public void OnEnableScript(string path) => SetScriptEnabled(path, true);

    public void OnDisableScript(string path) => SetScriptEnabled(path, false);

    /// <summary>Switches the first component that is no renderer, collider, animator or sound source.</summary>
    void SetScriptEnabled(string path, bool isOn)
    {
        Component? script = Receiver
            .FindObject(path)
            ?.GetAll<Component>()
            .Find(static component => component is not (Renderer or Collider or Animator or AudioSource));
        if (script != null)
            script.Enabled = isOn;
    }

    public void OnHidePart(string path) => Receiver.FindComponent<BossPart>(path)?.Hide();

    public void OnShowPart(string path) => Receiver.FindComponent<BossPart>(path)?.Show();

    public void OnDisablePartHitBox(string path) => Receiver.FindComponent<BossPart>(path)?.SetHittable(false);

    public void OnEnablePartHitBox(string path) => Receiver.FindComponent<BossPart>(path)?.SetHittable(true);

    public void OnStartPartAim(string path) => Receiver.FindComponent<PartAim>(path)?.StartAim();

    public void OnStopPartAim(string path) => Receiver.FindComponent<PartAim>(path)?.StopAim();

    public void OnStartAllAim() => AimingParts.ForEach(static aim => aim.StartAim());

    public void OnStopAllAim() => AimingParts.ForEach(static aim => aim.StopAim());

    public void OnSetAimSpeedFactor(float factor) => AimingParts.ForEach(aim => aim.TurnSpeedFactor = factor);

    public void OnInvokeOnRandomPart(string pathAndMethod)
    {
        if (PartReceivers.Count > 0)
            GameRandom.Pick(PartReceivers).OnInvoke(pathAndMethod);
    }
}
