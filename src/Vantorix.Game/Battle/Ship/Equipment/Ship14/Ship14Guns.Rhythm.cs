namespace Vantorix.Game;

/// <summary>
/// The timing of ship 14's guns. They repeat a round of beats, which plays faster at higher power levels. When the main
/// gun is charged, one round of other beats fires it.
/// </summary>
public partial class Ship14Guns
{
    enum Rhythm
    {
        Fire,
        MainGun,
    }

    /// <summary>Something that the guns do at a certain time of each round.</summary>
    /// <param name="At">Seconds since the start of the round.</param>
    readonly record struct Beat(float At, Action<Ship14Guns> Act);

    // Indexes of the pods.
    const int Left = 0;
    const int Right = 1;

    static readonly Beat[] FireBeats =
    [
        new(0, static guns => guns.FireSideGun(Left)),
        new(0.125f, static guns => guns.FireSideGun(Right)),
        new(0.15f, static guns => guns.FireBeak()),
        new(0.25f, static guns => guns.FireSideGun(Left)),
        new(0.375f, static guns => guns.FireSideGun(Right)),
        new(0.4f, static guns => guns.LaunchMissiles(Left)),
        new(0.5f, static guns => guns.FireSideGun(Left)),
        new(0.625f, static guns => guns.FireSideGun(Right)),
        new(0.65f, static guns => guns.FireBeak()),
        new(0.75f, static guns => guns.FireSideGun(Left)),
        new(0.875f, static guns => guns.FireSideGun(Right)),
        new(0.9f, static guns => guns.LaunchMissiles(Right)),
    ];

    static readonly Beat[] MainGunBeats =
    [
        new(0, static guns => guns.DisableAbsorption()),
        new(0.45f, static guns => guns.StartMainBeam()),
        new(0.6f, static guns => guns.LaunchMissiles(Left)),
        new(0.9f, static guns => guns.LaunchMissiles(Right)),
        new(1.9f, static guns => guns.LaunchMissiles(Left)),
        new(2.2f, static guns => guns.LaunchMissiles(Right)),
        new(3.4f, static guns => guns.StopMainBeam()),
        new(3.45f, static guns => guns.EmptyCharge()),
        new(3.7f, static guns => guns.EnableAbsorption()),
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
            float opensAt = side * SecondsPerSide + ClosedSeconds;
            if (Passes(opensAt))
                Pods[side].SlideDoor(open: true);
            if (Passes(opensAt + OpenSeconds))
                Pods[side].SlideDoor(open: false);
        }

        bool Passes(float moment) => before < moment && moment <= after;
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
        Rhythm rhythm = currentRhythm;
        bool isFire = rhythm == Rhythm.Fire;
        RhythmSpeed = isFire ? GetFireRhythmSpeed() : 1;
        rhythmSeconds += delta * RhythmSpeed;
        Beat[] beats = isFire ? FireBeats : MainGunBeats;
        while (nextBeat < beats.Length && rhythmSeconds >= beats[nextBeat].At)
        {
            Beat beat = beats[nextBeat];
            nextBeat++;
            beat.Act(this);
            // The beat may have started the other rhythm.
            if (currentRhythm != rhythm)
                return;
        }
        float roundSeconds = isFire ? FireRoundSeconds : MainGunRoundSeconds;
        if (rhythmSeconds < roundSeconds)
            return;
        rhythmSeconds -= roundSeconds;
        nextBeat = 0;
        // The last beat of the main gun has already enabled the absorption again.
        currentRhythm = Rhythm.Fire;
    }

    static float GetFireRhythmSpeed() =>
        Controller.SuperMode.IsActive ? 1.66f : 1 + 0.027f * Controller.Power.TableLevel;
}
