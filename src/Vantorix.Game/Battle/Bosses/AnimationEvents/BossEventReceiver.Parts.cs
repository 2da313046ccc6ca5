using System.Globalization;

namespace Vantorix.Game;

// Animation events for animators, effects, sounds and the boss's parts.
public partial class BossEventReceiver
{
    /// <summary>The animators of parts.</summary>
    public List<Animator> PartAnimators = [];
    public List<BossEventReceiver> PartReceivers = [];
    public readonly Dictionary<Animator, List<string>> DisabledStatesByAnimator = [];

    /// <summary>States that are no longer played because their part is dead, as "path|state".</summary>
    public List<string> DisabledStatePaths = [];

    /// <summary>Object to which the paths of sounds are relative.</summary>
    public Transform? SoundRoot;
    public float SoundFadeOutSeconds = 0.4f;

    // Spin, force, gravity and lifetime of pieces that are thrown off.
    public float[] PieceSpinRange = [2, 3];
    public float PieceForce = 4;
    public float PieceGravity = 0.1f;
    public float PieceShrinkSeconds = 2;

    /// <summary>
    /// Plays a state on all parts; "state|2" plays it on the part with index 2, "state|rnd" on a random one.
    /// </summary>
    public void OnPlayPartState(string id)
    {
        bool isForOnePart = SplitArgument(id, out string state, out string target);
        if (isForOnePart && target != "rnd")
        {
            if (
                int.TryParse(target, CultureInfo.InvariantCulture, out int index)
                && index >= 0
                && index < PartAnimators.Count
            )
                PartAnimators[index].Play(state);
            return;
        }
        List<Animator> playable = PartAnimators.FindAll(part =>
            part.IsAlive()
            && part.GameObject.Active
            && DisabledStatesByAnimator.GetValueOrDefault(part)?.Contains(state) != true
        );
        if (!isForOnePart)
            playable.ForEach(part => part.Play(state));
        else if (playable.Count > 0)
            GameRandom.Pick(playable).Play(state);
    }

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

    public void OnPlayGroupState(string path_state)
    {
        if (CanAct && SplitArgument(path_state, out string path, out string state))
            ComponentAt<AnimatorGroup>(path)?.Play(state);
    }

    public void OnPlayAttackState(string path)
    {
        if (CanAct)
            ComponentAt<Animator>(path)?.Play("Attack");
    }

    public void OnPlayStateAt(string path_state)
    {
        if (
            CanAct
            && !DisabledStatePaths.Contains(path_state)
            && SplitArgument(path_state, out string path, out string state)
            && ComponentAt<Animator>(path) is { Enabled: true } part
        )
            part.Play(state);
    }

    public void OnSetAnimatorTrigger(string path_trigger_isOn)
    {
        string[] words = path_trigger_isOn.Split('|');
        if (words.Length < 3 || ComponentAt<Animator>(words[0]) is not { Enabled: true } part)
            return;
        part.SetBool(words[1], false);
        if (bool.TryParse(words[2], out bool isOn) && isOn)
            part.SetTrigger(words[1]);
    }

    public void OnSetAnimatorEnabled(string path_isOn)
    {
        if (SplitArgument(path_isOn, out string path, out string isOn) && ComponentAt<Animator>(path) is { } part)
            part.Enabled = isOn == "true";
    }

    public void OnDisableState(string path_state) => DisabledStatePaths.AddDistinct(path_state);

    public void OnPlayAnimationGroup(string path) => ComponentAt<AnimationGroup>(path)?.Play();

    public void OnStopAnimationGroup(string path) => ComponentAt<AnimationGroup>(path)?.Stop();

    public void OnPlayParticles(string path) => ComponentAt<ParticleSystem>(path)?.Play();

    public void OnStopParticles(string path) => ComponentAt<ParticleSystem>(path)?.Stop();

    AudioSource? SoundSourceAt(string path) => ObjectAt(path, SoundRoot)?.Get<AudioSource>();

    public void OnPlaySoundSource(string path_oneShot)
    {
        bool isSplit = SplitArgument(path_oneShot, out string path, out string oneShot);
        if (SoundSourceAt(path) is not { } source)
            return;
        if (isSplit && bool.TryParse(oneShot, out bool isOneShot) && isOneShot)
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

    public void OnShakeScreen() => BattleCamera.Instance?.ShakeCamera(true, 1, 0.5f, 10, 90, false, true);

    public void OnShakeScreenLightly(float duration) =>
        BattleCamera.Instance?.ShakeContainer(duration, Math.Clamp(duration, 0.1f, 0.5f), 10, 90, false, true);

    public void OnSetSortingOrder(string path_order)
    {
        if (
            SplitArgument(path_order, out string path, out string order)
            && int.TryParse(order, CultureInfo.InvariantCulture, out int sortingOrder)
            && ComponentAt<SpriteRenderer>(path) is { } renderer
        )
            renderer.Order = sortingOrder;
    }

    public void OnSetColliderEnabled(string path_isOn)
    {
        if (
            SplitArgument(path_isOn, out string path, out string isOn)
            && int.TryParse(isOn, CultureInfo.InvariantCulture, out int value)
            && ComponentAt<Collider>(path) is { } collider
        )
            collider.Enabled = value > 0;
    }

    public void OnEnableScript(string path) => SetScriptEnabled(path, true);

    public void OnDisableScript(string path) => SetScriptEnabled(path, false);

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

    public void OnSetAimSpeedFactor(float mult) => AimingParts.ForEach(aim => aim.TurnSpeedFactor = mult);

    public void OnInvokeOnRandomPart(string path_method)
    {
        if (PartReceivers.Count > 0)
            GameRandom.Pick(PartReceivers).OnInvoke(path_method);
    }

    /// <summary>
    /// Throws a piece off the boss, which then shrinks away: "path", or "path|x|y" to add a push in that direction.
    /// </summary>
    public void OnBlowAway(string path_dir)
    {
        string[] words = path_dir.Split('|');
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
        if (ObjectAt(path) is not { Active: true } part)
            return;
        Bounds area =
            part.GetInChildren<SpriteRenderer>()?.Bounds
            ?? new Bounds(part.Transform.Position, part.Transform.Position);
        Vector2 offset = new Vector2(GameRandom.Range(-0.35f, 0.35f), GameRandom.Range(-0.35f, 0.35f)) * area.Size;
        BattleManager.PlayExplosion("Explosion", area.Center + offset, false, GameRandom.Range(1.2f, 2));
        SoundManager.Instance.PlayEffect(Sounds.EnemyDeath, 1, 0.02f);
        OnShakeScreenLightly(0.2f);
    }

    static bool TryParseNumber(string text, out float number) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out number);
}
