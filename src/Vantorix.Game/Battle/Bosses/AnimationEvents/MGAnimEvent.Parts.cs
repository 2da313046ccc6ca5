/*
 * Carries out the animation events that concern single parts of a boss: animators, particles,
 * sounds, colliders, scripts, aim and pieces that break off. A clip can pass just one text, so an
 * event that needs a path and a value gets them joined by '|' and takes them apart with Split or
 * string.Split. The path then leads to an object or component, and the event does nothing if there
 * is none. Two separate records keep states from being played: childAnimDisabledStates for
 * OnPlayChildrenAnim and disabledPathStates for OnPlayAnimator.
 */
using System.Globalization;

namespace Vantorix.Game;

// Animation events for animators, effects, sounds and the boss's parts.
public partial class MGAnimEvent
{
    /// <summary>The animators of parts.</summary>
    public List<Animator> childAnims = [];
    public List<MGAnimEvent> childAnimEvents = [];
    /// <summary>
    /// The states that OnPlayChildrenAnim skips, for each part; filled by ExcludeChildAnimState.
    /// </summary>
    public readonly Dictionary<Animator, List<string>> childAnimDisabledStates = [];

    /// <summary>States that are no longer played because their part is dead, as "path|state".</summary>
    public List<string> disabledPathStates = [];

    /// <summary>Object to which the paths of sounds are relative.</summary>
    public Transform? audioContainer;
    public float audioFadeOutTime = 0.4f;

    // Spin, force, gravity and lifetime of pieces that are thrown off.
    public float[] expTorque = [2, 3];
    public float expForce = 4;
    public float expGrav = 0.1f;
    public float expShrinkDur = 2;

    /// <summary>
    /// Plays a state on all parts; "state|2" plays it on the part with index 2, "state|rnd" on a random one.
    /// </summary>
    public void OnPlayChildrenAnim(string id)
    {
        bool isForOnePart = Split(id, out string state, out string target);
        if (isForOnePart && target != "rnd")
        {
            // A part chosen by index is played without the checks below for life, activity and
            // excluded states. With three parts, "state|3" does nothing, and neither does a target
            // that is no number.
            if (
                int.TryParse(target, CultureInfo.InvariantCulture, out int index)
                && index >= 0
                && index < childAnims.Count
            )
                childAnims[index].Play(state);
            return;
        }
        // A part without an entry gives null here, which is not true, so it stays playable.
        List<Animator> playable = childAnims.FindAll(part =>
            part.IsAlive()
            && part.GameObject.Active
            && childAnimDisabledStates.GetValueOrDefault(part)?.Contains(state) != true
        );
        if (!isForOnePart)
            playable.ForEach(part => part.Play(state));
        else if (playable.Count > 0)
            Rng.Pick(playable).Play(state);
    }

    /// <summary>
    /// Excludes the state for this part alone, while OnDisableAnimator goes by path. The list is
    /// created at the first exclusion.
    /// </summary>
    public void ExcludeChildAnimState(Animator part, string state)
    {
        if (!childAnimDisabledStates.TryGetValue(part, out List<string>? states))
            childAnimDisabledStates[part] = states = [];
        states.AddDistinct(state);
    }

    public void OnSetBoolTrue(string name) => owner?.anim?.SetBool(name, true);

    public void OnSetBoolFalse(string name) => owner?.anim?.SetBool(name, false);

    public void OnRandomizeVar(int max) => owner?.anim?.SetInt("rndVar", Rng.Range(0, max + 1));

    public void OnAnimPlay(string path) => ComponentAt<MGAnimBase>(path)?.Play();

    public void OnAnimStop(string path) => ComponentAt<MGAnimBase>(path)?.Stop(false);

    public void OnSimpleAnimGroupPlay(string path_state)
    {
        if (canAct && Split(path_state, out string path, out string state))
            ComponentAt<MGSimpleAnimGroup>(path)?.Play(state);
    }

    /// <summary>
    /// Does not look at disabledPathStates, so an entry "path|Attack" there only affects
    /// OnPlayAnimator.
    /// </summary>
    public void OnPlayAnimatorAttack(string path)
    {
        if (canAct)
            ComponentAt<Animator>(path)?.Play("Attack");
    }

    /// <summary>
    /// The whole argument is compared with the disabled states, so it must have exactly the text
    /// that was given to OnDisableAnimator.
    /// </summary>
    public void OnPlayAnimator(string path_state)
    {
        if (
            canAct
            && !disabledPathStates.Contains(path_state)
            && Split(path_state, out string path, out string state)
            && ComponentAt<Animator>(path) is { Enabled: true } part
        )
            part.Play(state);
    }

    public void OnTriggerAnim(string path_trigger_isOn)
    {
        string[] words = path_trigger_isOn.Split('|');
        if (words.Length < 3 || ComponentAt<Animator>(words[0]) is not { Enabled: true } part)
            return;
        // Cleared in both cases, so "path|trigger|false" only takes back a trigger, and so does a
        // third word that is no truth value.
        part.SetBool(words[1], false);
        if (bool.TryParse(words[2], out bool isOn) && isOn)
            part.SetTrigger(words[1]);
    }

    public void OnSetEnableAnimator(string path_isOn)
    {
        // Only the exact text "true" switches the animator on; "True" or "1" switches it off.
        if (Split(path_isOn, out string path, out string isOn) && ComponentAt<Animator>(path) is { } part)
            part.Enabled = isOn == "true";
    }

    /// <summary>
    /// Leaves the animator itself switched on and its present state playing; only later calls of
    /// OnPlayAnimator with this text are ignored.
    /// </summary>
    public void OnDisableAnimator(string path_state) => disabledPathStates.AddDistinct(path_state);

    public void OnAnimGroupPlay(string path) => ComponentAt<MGAnimGroup>(path)?.Play();

    public void OnAnimGroupStop(string path) => ComponentAt<MGAnimGroup>(path)?.Stop();

    public void OnPlayParticle(string path) => ComponentAt<ParticleSystem>(path)?.Play();

    public void OnStopParticle(string path) => ComponentAt<ParticleSystem>(path)?.Stop();

    /// <summary>
    /// Searches from audioContainer, unlike the other paths here, which are given without a
    /// starting object.
    /// </summary>
    AudioSource? Sound(string path) => GetObject(path, audioContainer)?.Get<AudioSource>();

    public void OnPlayAudio(string path_oneShot)
    {
        bool isSplit = Split(path_oneShot, out string path, out string oneShot);
        if (Sound(path) is not { } source)
            return;
        // "path|true" plays the source's own clip as a one-shot; a bare path or any other second
        // word plays the source normally.
        if (isSplit && bool.TryParse(oneShot, out bool isOneShot) && isOneShot)
            source.PlayOneShot(source.Clip);
        else
            source.Play();
    }

    /// <summary>
    /// Plays a sound by name, for clips without an audio source. Behind the game-over screen the boss keeps moving, but
    /// silently.
    /// </summary>
    public void OnPlaySound(string clip)
    {
        if (GameManager.state != GameManager.State.GameOver)
            SoundManager.Instance.PlaySoundFx(clip);
    }

    public void OnStopAudio(string path) => Sound(path)?.Stop();

    /// <summary>
    /// Makes a source audible again after OnFadeOutAudio, which leaves its volume at 0; OnPlayAudio
    /// does not touch the volume.
    /// </summary>
    public void OnPlayAudioMaxVol(string path)
    {
        if (Sound(path) is not { } source)
            return;
        source.Volume = 1;
        source.Play();
    }

    /// <summary>
    /// Lowers the volume evenly from its present value, but does not stop the source.
    /// </summary>
    public void OnFadeOutAudio(string path)
    {
        if (Sound(path) is { } source)
            Tween.Value(source.Volume, 0, audioFadeOutTime, volume => source.Volume = volume, source).Ease(Ease.Linear);
    }

    public void OnShakeScreen() => CameraFollow.Instance?.ShakeCamera(true, 1, 0.5f, 10, 90, false, true);

    /// <summary>
    /// The second value follows the duration within limits: 0.2 stays 0.2, 2 becomes 0.5 and 0
    /// becomes 0.1.
    /// </summary>
    public void OnMiniShakeScreen(float duration) =>
        CameraFollow.Instance?.ShakeContainer(duration, Math.Clamp(duration, 0.1f, 0.5f), 10, 90, false, true);

    /// <summary>
    /// Sets the drawing order of a sprite: "path|5" gives it order 5. Without a valid whole number
    /// the order stays as it is.
    /// </summary>
    public void OnSetLayer(string path_order)
    {
        if (
            Split(path_order, out string path, out string order)
            && int.TryParse(order, CultureInfo.InvariantCulture, out int sortingOrder)
            && ComponentAt<SpriteRenderer>(path) is { } renderer
        )
            renderer.Order = sortingOrder;
    }

    /// <summary>
    /// "path|1" switches the collider on and "path|0" off. A word such as "true" is no number and
    /// changes nothing.
    /// </summary>
    public void OnEnableCollider(string path_isOn)
    {
        if (
            Split(path_isOn, out string path, out string isOn)
            && int.TryParse(isOn, CultureInfo.InvariantCulture, out int value)
            && ComponentAt<Collider>(path) is { } collider
        )
            collider.Enabled = value > 0;
    }

    public void OnEnableScript(string path) => SetScriptEnabled(path, true);

    public void OnDisableScript(string path) => SetScriptEnabled(path, false);

    /// <summary>
    /// Switches just the first component that is none of the four excluded kinds, so on an object
    /// with several scripts their order decides which one it is.
    /// </summary>
    void SetScriptEnabled(string path, bool isOn)
    {
        Component? script = GetObject(path)
            ?.GetAll<Component>()
            .Find(static component => component is not (Renderer or Collider or Animator or AudioSource));
        if (script != null)
            script.Enabled = isOn;
    }

    public void OnHideModule(string path) => ComponentAt<MGBaseModule>(path)?.Hide();

    public void OnUnhideModule(string path) => ComponentAt<MGBaseModule>(path)?.Unhide();

    public void OnHideModuleHitBox(string path) => ComponentAt<MGBaseModule>(path)?.ShowHitBox(false);

    public void OnShowModuleHitBox(string path) => ComponentAt<MGBaseModule>(path)?.ShowHitBox(true);

    public void OnModuleStartAim(string path) => ComponentAt<MGModuleAim>(path)?.StartAim();

    public void OnModuleStopAim(string path) => ComponentAt<MGModuleAim>(path)?.StopAim();

    public void OnStartAllAim() => allModuleAims.ForEach(static aim => aim.StartAim());

    public void OnStopAllAim() => allModuleAims.ForEach(static aim => aim.StopAim());

    /// <summary>
    /// Replaces the previous factor instead of multiplying it: 0.5 followed by 2 leaves 2.
    /// </summary>
    public void OnSetAllTrackMult(float mult) => allModuleAims.ForEach(aim => aim.trackSpeedMult = mult);

    public void OnRndChildInvoke(string path_method)
    {
        if (childAnimEvents.Count > 0)
            Rng.Pick(childAnimEvents).OnInvoke(path_method);
    }

    /// <summary>
    /// Throws a piece off the boss, which then shrinks away: "path", or "path|x|y" to add a push in that direction.
    /// </summary>
    public void OnBlowAway(string path_dir)
    {
        string[] words = path_dir.Split('|');
        if (GetObject(words[0]) is not { } piece)
            return;
        Vector2 push = Vector2.Zero;
        // Both numbers must be readable, or the piece is thrown without a push: "Wing|1|2" gives
        // (1, 2), but "Wing|1" gives (0, 0).
        if (words.Length > 2 && TryParseNumber(words[1], out float x) && TryParseNumber(words[2], out float y))
            push = new Vector2(x, y);
        BlowAway(piece, push);
    }

    internal void BlowAway(GameObject piece, Vector2 push)
    {
        // The push is added before the force is applied, so it is scaled together with the random
        // direction and shifts it rather than replacing it.
        Wreckage.Throw(piece, (push + Wreckage.RandomUpwardDirection()) * Wreckage.Force(expForce), expTorque, expGrav);
        piece.ShrinkAway(expShrinkDur);
    }

    /// <summary>Shows an explosion at a random point of the part.</summary>
    public void OnBurst(string path)
    {
        if (GetObject(path) is not { Active: true } part)
            return;
        // Uses the first sprite found for the part, or bounds made from the part's own position if
        // it has none.
        Bounds area =
            part.GetInChildren<SpriteRenderer>()?.Bounds
            ?? new Bounds(part.Transform.Position, part.Transform.Position);
        // At most 35% of the size to each side of the centre, which keeps the explosion away from
        // the edges: up to 0.7 for a sprite 2 units wide.
        Vector2 offset = new Vector2(Rng.Range(-0.35f, 0.35f), Rng.Range(-0.35f, 0.35f)) * area.Size;
        GameManager.PlayOneShotExplosion("Explosion", area.Center + offset, false, Rng.Range(1.2f, 2));
        SoundManager.Instance.PlaySoundFx(Sounds.SOUND_ENEMY_DIE, 1, 0.02f);
        OnMiniShakeScreen(0.2f);
    }

    /// <summary>
    /// Reads the decimal point the same way in every system language, since clips store numbers
    /// like "0.5".
    /// </summary>
    static bool TryParseNumber(string text, out float number) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out number);
}
