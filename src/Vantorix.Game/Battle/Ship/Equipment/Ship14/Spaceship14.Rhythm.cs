/*
 * Schedules the weapons from two beat tables. Update calls UpdateRhythm while shooting is allowed,
 * or PlayMenuAnimation in a menu, and both advance the same time field. The fire round repeats
 * until a full charge makes FireMainGun play the main gun rhythm, which runs for one round and
 * falls back to fire. SetIdle can restart the fire rhythm in the middle of a round.
 */
namespace Vantorix.Game;

/// <summary>The timing of ship 14's weapons. A round plays faster at higher power levels.</summary>
public partial class Spaceship14
{
    enum Rhythm
    {
        Fire,
        MainGun,
    }

    readonly record struct Beat(float At, Action<Spaceship14> Does);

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

    /// <summary>
    /// The meter cannot charge between the first beat and the last. EmptyCharge takes 0.2 s from
    /// 3.45 s on, so the meter is empty at about 3.65 s, before EnableShield lets it fill again and
    /// before the fire rhythm returns, in which a full meter would start the main gun anew.
    /// </summary>
    static readonly Beat[] MainGunBeats =
    [
        new(0, static s => s.DisableShield()),
        new(0.45f, static s => s.MainGunStartDamage()),
        new(0.6f, static s => s.LaunchMissiles(0)),
        new(0.9f, static s => s.LaunchMissiles(1)),
        new(1.9f, static s => s.LaunchMissiles(0)),
        new(2.2f, static s => s.LaunchMissiles(1)),
        new(3.4f, static s => s.MainGunStopDamage()),
        new(3.45f, static s => s.EmptyCharge()),
        new(3.7f, static s => s.EnableShield()),
    ];

    const float FireRound = 1;
    const float MainGunRound = 3.75f;

    /// <summary>Playback speed of the rhythm; always 1 while the main gun fires.</summary>
    public float animSpeed = 1;

    Rhythm playing;
    float time;
    int next;

    /// <summary>Opens one missile bay after the other while the ship is shown in a menu.</summary>
    void PlayMenuAnimation(float delta)
    {
        const float SecondsPerSide = 1.6f;
        const float ClosedSeconds = 0.2f;
        const float OpenSeconds = 0.9f;
        float before = time % (2 * SecondsPerSide);
        time += delta;
        float after = time % (2 * SecondsPerSide);
        for (int side = 0; side < sides.Length; side++)
        {
            float opensAt = side * SecondsPerSide + ClosedSeconds;
            if (Passes(opensAt))
                sides[side].SlideDoor(open: true);
            if (Passes(opensAt + OpenSeconds))
                sides[side].SlideDoor(open: false);
        }

        // True only in the update whose step crosses the moment, so a door tween is started once
        // and not restarted in each frame.
        bool Passes(float moment) => before < moment && after >= moment;
    }

    void Play(Rhythm rhythm)
    {
        playing = rhythm;
        time = 0;
        next = 0;
        // A main gun round cut short by SetIdle does not reach its EnableShield beat, so the
        // shield has to come back here.
        if (rhythm == Rhythm.Fire)
            EnableShield();
    }

    void UpdateRhythm(float delta)
    {
        bool isFire = playing == Rhythm.Fire;
        animSpeed = isFire ? FireSpeed() : 1;
        time += delta * animSpeed;
        Beat[] beats = isFire ? FireBeats : MainGunBeats;
        // Compared after each beat, because beats and isFire still describe the old rhythm once a
        // beat has called Play.
        Rhythm before = playing;
        while (next < beats.Length && time >= beats[next].At)
        {
            Beat beat = beats[next];
            next++;
            beat.Does(this);
            // The beat may have started the other rhythm.
            if (playing != before)
                return;
        }
        float round = isFire ? FireRound : MainGunRound;
        if (time < round)
            return;
        time -= round;
        next = 0;
        // Set directly, since Play would zero the time carried over. The shield is already on
        // again: its beat at 3.7 s comes before the round ends at 3.75 s.
        playing = Rhythm.Fire;
    }

    static float FireSpeed() => Ship.super ? 1.66f : 1 + 0.027f * Ship.tableLevel;
}
