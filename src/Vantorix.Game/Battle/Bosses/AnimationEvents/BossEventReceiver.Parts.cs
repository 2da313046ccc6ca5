using System.Globalization;

namespace Vantorix.Game;

// Animation events for animators, effects, sounds and the boss's parts.
public partial class BossEventReceiver
{
    public List<Animator> PartAnimators = [];
    public List<BossEventReceiver> PartReceivers = [];

    /// <summary>States that <see cref="OnPlayPartState"/> no longer plays, because a part is dead.</summary>
    public readonly Dictionary<Animator, List<string>> DisabledStatesByAnimator = [];

    /// <summary>States that <see cref="OnPlayStateAt"/> no longer plays, as "path|state".</summary>
    public List<string> DisabledStatePaths = [];

    /// <summary>Object to which the paths of sounds are relative.</summary>
    public Transform? SoundRoot;
    public float SoundFadeOutSeconds = 0.4f;

    /// <summary>Least and greatest spin of a piece that is thrown off.</summary>
    public float[] PieceSpinRange = [2, 3];
    public float PieceForce = 4;
    public float PieceGravity = 0.1f;

    /// <summary>Seconds until the piece has shrunk away.</summary>
    public float PieceShrinkSeconds = 2;

    /// <summary>
    /// Plays a state on all parts; "state|2" plays it on the part with index 2, "state|rnd" on a random one.
    /// </summary>
    public void OnPlayPartState(string stateAndPart)
    {
        bool isForOnePart = SplitArgument(stateAndPart, out string state, out string chosenPart);
        if (!isForOnePart)
        {
            FindPlayableParts(state).ForEach(part => part.Play(state));
        }
        else if (chosenPart == "rnd")
        {
            List<Animator> playable = FindPlayableParts(state);
            if (playable.Count > 0)
                GameRandom.Pick(playable).Play(state);
        }
        else if (int.TryParse(chosenPart, CultureInfo.InvariantCulture, out int index))
        {
            if (index >= 0 && index < PartAnimators.Count)
                PartAnimators[index].Play(state);
        }
    }

    /// <summary>Returns the parts that are active and have not lost this state.</summary>
    List<Animator> FindPlayableParts(string state) =>
        PartAnimators.FindAll(part =>
            part.IsAlive()
            && part.GameObject.Active
            && DisabledStatesByAnimator.GetValueOrDefault(part)?.Contains(state) != true
        );

    public void DisableStateOf(Animator part, string state)
    {
        if (!DisabledStatesByAnimator.TryGetValue(part, out List<string>? states))
            DisabledStatesByAnimator[part] = states = [];
        states.AddDistinct(state);
    }

    public void OnSetAnimatorFlag(string name) => Boss?.BodyAnimator?.SetBool(name, true);

    public void OnClearAnimatorFlag(string name) => Boss?.BodyAnimator?.SetBool(name, false);

    public void OnRandomiseAnimatorVariable(int max) =>
        Boss?.BodyAnimator?.SetInt("rndVar", GameRandom.Range(0, max + 1));

    public void OnPlayScriptedAnimation(string path) => ComponentAt<ScriptedAnimation>(path)?.Play();

    public void OnStopScriptedAnimation(string path) => ComponentAt<ScriptedAnimation>(path)?.Stop(false);

    public void OnPlayGroupState(string pathAndState)
    {
        if (CanAct && SplitArgument(pathAndState, out string path, out string state))
            ComponentAt<AnimatorGroup>(path)?.Play(state);
    }

    public void OnPlayAttackState(string path)
    {
        if (CanAct)
            ComponentAt<Animator>(path)?.Play("Attack");
    }

    public void OnPlayStateAt(string pathAndState)
    {
        if (
            CanAct
            && !DisabledStatePaths.Contains(pathAndState)
            && SplitArgument(pathAndState, out string path, out string state)
            && ComponentAt<Animator>(path) is { Enabled: true } part
        )
            part.Play(state);
    }

    /// <summary>Sets or clears a trigger: "path|trigger|true" or "path|trigger|false".</summary>
    public void OnSetAnimatorTrigger(string argument)
    {
        if (argument.Split('|') is not [var path, var trigger, var value, ..])
            return;
        if (ComponentAt<Animator>(path) is not { Enabled: true } part)
            return;
        part.SetBool(trigger, false);
        if (bool.TryParse(value, out bool isOn) && isOn)
            part.SetTrigger(trigger);
    }

    /// <summary>Switches an animator on or off: "path|true" or "path|false".</summary>
    public void OnSetAnimatorEnabled(string argument)
    {
        if (SplitArgument(argument, out string path, out string isOn) && ComponentAt<Animator>(path) is { } part)
            part.Enabled = isOn == "true";
    }

    public void OnDisableState(string pathAndState) => DisabledStatePaths.AddDistinct(pathAndState);

    public void OnPlayAnimationGroup(string path) => ComponentAt<AnimationGroup>(path)?.Play();

    public void OnStopAnimationGroup(string path) => ComponentAt<AnimationGroup>(path)?.Stop();

    public void OnPlayParticles(string path) => ComponentAt<ParticleSystem>(path)?.Play();

    public void OnStopParticles(string path) => ComponentAt<ParticleSystem>(path)?.Stop();

    AudioSource? SoundSourceAt(string path) => ObjectAt(path, SoundRoot)?.Get<AudioSource>();

    /// <summary>Plays a sound. "path|true" does so without stopping the one that is still playing there.</summary>
    public void OnPlaySoundSource(string argument)
    {
        SplitArgument(argument, out string path, out string onTop);
        if (SoundSourceAt(path) is not { } source)
            return;
        if (bool.TryParse(onTop, out bool isOnTop) && isOnTop)
            source.PlayOnTop(source.Clip);
        else
            source.Play();
    }

    /// <summary>
    /// Plays a sound by name, for clips without an audio source. Behind the game-over screen the boss keeps moving, but
    /// silently.
    /// </summary>
    public void OnPlaySound(string clip)
    {
        if (BattleManager.State != BattleManager.BattleState.ShipLost)
            SoundManager.Instance.PlayEffect(clip);
    }

    public void OnStopSoundSource(string path) => SoundSourceAt(path)?.Stop();

    public void OnPlaySoundSourceLoudly(string path)
    {
        if (SoundSourceAt(path) is not { } source)
            return;
        source.Volume = 1;
        source.Play();
    }

    public void OnFadeOutSoundSource(string path)
    {
        if (SoundSourceAt(path) is { } source)
            Tween
                .Value(source.Volume, 0, SoundFadeOutSeconds, volume => source.Volume = volume, source)
                .Ease(Ease.Linear);
    }

    public void OnShakeScreen() => BattleCamera.Instance?.ShakeCamera(new BattleCamera.ShakeSettings());

    /// <summary>Shakes the screen less strongly, and without protecting the ship.</summary>
    public void OnShakeScreenLightly(float seconds) =>
        BattleCamera.Instance?.ShakeContainer(
            seconds,
            distance: Math.Clamp(seconds, 0.1f, 0.5f),
            swingsPerSecond: 10,
            randomness: 90,
            shouldSnap: false,
            shouldResetFirst: true
        );

    public void OnSetSortingOrder(string pathAndOrder)
    {
        if (
            SplitArgument(pathAndOrder, out string path, out string order)
            && int.TryParse(order, CultureInfo.InvariantCulture, out int sortingOrder)
            && ComponentAt<SpriteRenderer>(path) is { } renderer
        )
            renderer.Order = sortingOrder;
    }

    /// <summary>Switches a collider on or off: "path|1" or "path|0".</summary>
    public void OnSetColliderEnabled(string argument)
    {
        if (
            SplitArgument(argument, out string path, out string isOn)
            && int.TryParse(isOn, CultureInfo.InvariantCulture, out int value)
            && ComponentAt<Collider>(path) is { } collider
        )
            collider.Enabled = value > 0;
    }

    public void OnEnableScript(string path) => SetScriptEnabled(path, true);

    public void OnDisableScript(string path) => SetScriptEnabled(path, false);

    /// <summary>Switches the first component that is no renderer, collider, animator or sound source.</summary>
    void SetScriptEnabled(string path, bool isOn)
    {
        Component? script = ObjectAt(path)
            ?.GetAll<Component>()
            .Find(static component => component is not (Renderer or Collider or Animator or AudioSource));
        if (script != null)
            script.Enabled = isOn;
    }

    public void OnHidePart(string path) => ComponentAt<BossPart>(path)?.Hide();

    public void OnShowPart(string path) => ComponentAt<BossPart>(path)?.Unhide();

    public void OnDisablePartHitBox(string path) => ComponentAt<BossPart>(path)?.SetHittable(false);

    public void OnEnablePartHitBox(string path) => ComponentAt<BossPart>(path)?.SetHittable(true);

    public void OnStartPartAim(string path) => ComponentAt<PartAim>(path)?.StartAim();

    public void OnStopPartAim(string path) => ComponentAt<PartAim>(path)?.StopAim();

    public void OnStartAllAim() => AimingParts.ForEach(static aim => aim.StartAim());

    public void OnStopAllAim() => AimingParts.ForEach(static aim => aim.StopAim());

    public void OnSetAimSpeedFactor(float factor) => AimingParts.ForEach(aim => aim.TurnSpeedFactor = factor);

    public void OnInvokeOnRandomPart(string pathAndMethod)
    {
        if (PartReceivers.Count > 0)
            GameRandom.Pick(PartReceivers).OnInvoke(pathAndMethod);
    }

    /// <summary>
    /// Throws a piece off the boss, which then shrinks away: "path", or "path|x|y" to add a push in that direction.
    /// </summary>
    public void OnBlowAway(string argument)
    {
        string[] words = argument.Split('|');
        if (ObjectAt(words[0]) is not { } piece)
            return;
        Vector2 push = Vector2.Zero;
        if (words.Length > 2 && TryParseNumber(words[1], out float x) && TryParseNumber(words[2], out float y))
            push = new Vector2(x, y);
        BlowAway(piece, push);
    }

    internal void BlowAway(GameObject piece, Vector2 push)
    {
        Wreckage.Throw(
            piece,
            (push + Wreckage.RandomUpwardDirection()) * Wreckage.VaryForce(PieceForce),
            PieceSpinRange,
            PieceGravity
        );
        piece.ShrinkAway(PieceShrinkSeconds);
    }

    /// <summary>Shows an explosion at a random point of the part.</summary>
    public void OnShowExplosion(string path)
    {
        // Greatest distance from the centre, relative to the size of the part.
        const float MaxOffset = 0.35f;
        if (ObjectAt(path) is not { Active: true } part)
            return;
        Bounds area =
            part.GetInChildren<SpriteRenderer>()?.Bounds
            ?? new Bounds(part.Transform.Position, part.Transform.Position);
        Vector2 offset = new(GameRandom.Range(-MaxOffset, MaxOffset), GameRandom.Range(-MaxOffset, MaxOffset));
        Vector2 position = area.Center + offset * area.Size;
        BattleManager.PlayExplosion("Explosion", position, usePool: false, scale: GameRandom.Range(1.2f, 2));
        SoundManager.Instance.PlayEffect(Sounds.EnemyDeath, 1, 0.02f);
        OnShakeScreenLightly(0.2f);
    }

    static bool TryParseNumber(string text, out float number) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out number);
}
