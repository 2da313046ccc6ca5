using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Receives the animation events of a boss for sounds, particles, shakes of the screen, explosions and pieces that fly
/// off.
/// </summary>
public sealed class BossEffectEvents : BossEvents, IAnimationEventCheck
{
    public float SoundFadeOutSeconds = 0.4f;

    // How pieces fly when they are thrown off the boss.

    /// <summary>Least and greatest spin of a piece.</summary>
    public float[] PieceSpinRange = [2, 3];
    public float PieceForce = 4;
    public float PieceGravity = 0.1f;

    /// <summary>Seconds until the piece has shrunk away.</summary>
    public float PieceShrinkSeconds = 2;

    public string? FindMistake(AnimationEvent animationEvent) =>
        animationEvent is { Method: nameof(OnPlaySound), Argument: { } clip } && !Audio.HasClip(clip)
            ? $"there is no sound {clip}"
            : null;

    public void OnPlayParticles(string path) => Receiver.FindComponent<ParticleSystem>(path)?.Play();

    public void OnStopParticles(string path) => Receiver.FindComponent<ParticleSystem>(path)?.Stop();

    /// <summary>Removes all particles and trails of an effect at once.</summary>
    public void OnClearEffect(string path) => Receiver.FindComponent<EffectClearer>(path)?.Clear();

    /// <summary>
    /// Plays the sound with this name. Behind the game-over screen the boss keeps moving, but silently.
    /// </summary>
    public void OnPlaySound(string? clip)
    {
        if (BattleManager.State != BattleState.ShipLost)
            SoundManager.Instance.PlayEffect(clip);
    }

    /// <summary>Plays the sound with which the boss's special attacks begin.</summary>
    public void OnPlaySwitchSound() => OnPlaySound(Boss?.Attacks.SwitchSound);

    /// <summary>Plays the sound of the boss's return to its main attack.</summary>
    public void OnPlaySwitchBackSound() => OnPlaySound(Boss?.Attacks.SwitchBackSound);

    // The next events are for sounds that have to be stopped or faded out. Each has an audio source in the boss's
    // template, to which the path leads.

    AudioSource? FindAudioSource(string path) => Receiver.FindObject(path)?.Get<AudioSource>();

    /// <summary>Plays an audio source. "path|true" does so without stopping its last sound.</summary>
    public void OnPlayAudioSource(string argument)
    {
        AnimationEventReceiver.SplitArgument(argument, out string path, out string onTop);
        if (FindAudioSource(path) is not { } source)
            return;
        if (bool.TryParse(onTop, out bool isOnTop) && isOnTop)
            source.PlayOneShot(source.Clip);
        else
            source.Play();
    }

    /// <summary>Plays an audio source at full volume, also after it was faded out.</summary>
    public void OnPlayAudioSourceAtFullVolume(string path)
    {
        if (FindAudioSource(path) is not { } source)
            return;
        source.Volume = 1;
        source.Play();
    }

    public void OnStopAudioSource(string path) => FindAudioSource(path)?.Stop();

    public void OnFadeOutAudioSource(string path)
    {
        if (FindAudioSource(path) is { } source)
            Tween
                .Value(source.Volume, 0, SoundFadeOutSeconds, volume => source.Volume = volume, source)
                .Ease(Ease.Linear);
    }

    public void OnShakeScreen() => BattleCamera.Instance?.ShakeCamera();

    /// <summary>
    /// Shakes the screen less strongly, and without protecting the ship. The longer the shake, the stronger it is.
    /// </summary>
    public void OnShakeScreenLightly(float seconds) =>
        BattleCamera.Instance?.ShakeContainer(seconds, distance: Math.Clamp(seconds, 0.1f, 0.5f));

    /// <summary>
    /// Throws a piece off the boss, which then shrinks away: "path", or "path|x|y" to add a push in that direction.
    /// </summary>
    public void OnBlowAway(string argument)
    {
        string[] words = argument.Split('|');
        if (Receiver.FindObject(words[0]) is not { } piece)
            return;
        Vector2 push = Vector2.Zero;
        if (words.Length > 2 && TryParseNumber(words[1], out float x) && TryParseNumber(words[2], out float y))
            push = new Vector2(x, y);
        Wreckage.BlowAway(piece, push, PieceForce, PieceSpinRange, PieceGravity, PieceShrinkSeconds);
    }

    /// <summary>Shows an explosion at a random point of the part.</summary>
    public void OnShowExplosion(string path)
    {
        // Greatest distance from the centre, relative to the size of the part.
        const float MaxOffset = 0.35f;
        if (Receiver.FindObject(path) is not { IsActive: true } part)
            return;
        Bounds area =
            part.GetInChildren<SpriteRenderer>()?.Bounds
            ?? new Bounds(part.Transform.Position, part.Transform.Position);
        Vector2 offset = new(GameRandom.Range(-MaxOffset, MaxOffset), GameRandom.Range(-MaxOffset, MaxOffset));
        Vector2 position = area.Center + offset * area.Size;
        Explosions.Play("Explosion", position, scale: GameRandom.Range(1.2f, 2));
        SoundManager.Instance.PlayEffect(Sounds.EnemyDeath, minGap: 0.02f);
        OnShakeScreenLightly(0.2f);
    }

    static bool TryParseNumber(string text, out float number) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out number);
}
