/*
 * Plays two tables of timed beats, a repeating fire round and a main gun round, whose beats call
 * the weapon methods of this class. Play starts a rhythm at its first beat; UpdateRhythm then
 * advances the clock, runs the beats that have come due and returns to the fire rhythm when a
 * round ends. PlayMenuAnimation moves the bay doors on the same clock, so only one of the two can
 * drive it at a time.
 */
namespace Vantorix.Game;

/// <summary>The timing of ship 14's weapons. A round plays faster at higher power levels.</summary>
public partial class Ship14Weapons
{
    enum Rhythm
    {
        Fire,
        MainGun,
    }

    readonly record struct Beat(float At, Action<Ship14Weapons> Act);

    /// <summary>
    /// Beats have to be sorted by time, because UpdateRhythm stops at the first one that is not yet
    /// due.
    /// </summary>
    static readonly Beat[] FireBeats =
    [
        new(0, static s => s.FireSideGun(0)),
        new(0.125f, static s => s.FireSideGun(1)),
        new(0.15f, static s => s.FireBeak()),
        new(0.25f, static s => s.FireSideGun(0)),
        new(0.375f, static s => s.FireSideGun(1)),
        new(0.4f, static s => s.LaunchMissiles(0)),
        new(0.5f, static s => s.FireSideGun(0)),
        new(0.625f, static s => s.FireSideGun(1)),
        new(0.65f, static s => s.FireBeak()),
        new(0.75f, static s => s.FireSideGun(0)),
        new(0.875f, static s => s.FireSideGun(1)),
        new(0.9f, static s => s.LaunchMissiles(1)),
    ];

    static readonly Beat[] MainGunBeats =
    [
        new(0, static s => s.DisableAbsorption()),
        new(0.45f, static s => s.StartMainBeam()),
        new(0.6f, static s => s.LaunchMissiles(0)),
        new(0.9f, static s => s.LaunchMissiles(1)),
        new(1.9f, static s => s.LaunchMissiles(0)),
        new(2.2f, static s => s.LaunchMissiles(1)),
        new(3.4f, static s => s.StopMainBeam()),
        new(3.45f, static s => s.EmptyCharge()),
        new(3.7f, static s => s.EnableAbsorption()),
    ];

    const float FireRoundSeconds = 1;
    const float MainGunRoundSeconds = 3.75f;

    /// <summary>Playback speed of the rhythm; always 1 while the main gun fires.</summary>
    public float RhythmSpeed = 1;

    Rhythm currentRhythm;
    float rhythmSeconds;
    int nextBeat;

    /// <summary>Opens one missile bay after the other while the ship is shown in a menu.</summary>
    void PlayMenuAnimation(float delta)
    {
        const float SecondsPerSide = 1.6f;
        const float ClosedSeconds = 0.2f;
        const float OpenSeconds = 0.9f;
        float before = rhythmSeconds % (2 * SecondsPerSide);
        rhythmSeconds += delta;
        float after = rhythmSeconds % (2 * SecondsPerSide);
        for (int side = 0; side < Pods.Length; side++)
        {
            // Side 0 is open from 0.2 to 1.1 s and side 1 from 1.8 to 2.7 s of a 3.2 s cycle. A
            // third side would open at 3.4 s, which the wrapped clock never reaches.
            float opensAt = side * SecondsPerSide + ClosedSeconds;
            if (Passes(opensAt))
                Pods[side].SlideDoor(open: true);
            if (Passes(opensAt + OpenSeconds))
                Pods[side].SlideDoor(open: false);
        }

        bool Passes(float moment) => before < moment && after >= moment;
    }

    void Play(Rhythm rhythm)
    {
        currentRhythm = rhythm;
        rhythmSeconds = 0;
        nextBeat = 0;
        if (rhythm == Rhythm.Fire)
            EnableAbsorption();
    }

    void UpdateRhythm(float delta)
    {
        bool isFire = currentRhythm == Rhythm.Fire;
        RhythmSpeed = isFire ? FireRhythmSpeed() : 1;
        rhythmSeconds += delta * RhythmSpeed;
        Beat[] beats = isFire ? FireBeats : MainGunBeats;
        Rhythm before = currentRhythm;
        while (nextBeat < beats.Length && rhythmSeconds >= beats[nextBeat].At)
        {
            Beat beat = beats[nextBeat];
            // Advances before acting: a beat that calls Play sets nextBeat to 0, and a later
            // increment would skip the first beat of the new rhythm.
            nextBeat++;
            beat.Act(this);
            // The beat may have started the other rhythm.
            if (currentRhythm != before)
                return;
        }
        float round = isFire ? FireRoundSeconds : MainGunRoundSeconds;
        if (rhythmSeconds < round)
            return;
        // Carries the surplus over, so uneven frames do not slow the rhythm: 1.02 s leaves 0.02 s
        // for the next round.
        rhythmSeconds -= round;
        nextBeat = 0;
        currentRhythm = Rhythm.Fire;
    }

    /// <summary>
    /// Power 10 gives a speed of 1.27, so a fire round takes about 0.79 s.
    /// </summary>
    static float FireRhythmSpeed() => Ship.IsSuper ? 1.66f : 1 + 0.027f * Ship.TablePower;
}
