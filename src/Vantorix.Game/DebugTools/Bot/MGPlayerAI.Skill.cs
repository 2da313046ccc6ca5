namespace Vantorix.Game;

// Human failings: it sees only the nearest dangers, a moment late, and now and then looks elsewhere.
public sealed partial class MGPlayerAI
{
    /// <summary>After a longer gap, such as a shield's, it has to look anew.</summary>
    const float Blink = 0.05f;

    public BotSkill skill = BotSkill.Perfect;

    readonly Queue<(double At, Danger[] Dangers)> seenLately = [];
    (double At, Danger[] Dangers) known = (double.MinValue, []);
    double nextLookAway;

    /// <summary>Leaves of the dangers around the ship what such a player is aware of.</summary>
    void SeeLikeAHuman(Vector2 ship)
    {
        if (skill.Late > 0)
            SeeLate(ship);
        if (skill.LooksAwayEvery > 0 && IsLookingAway())
            SeeFromTheCorner();
        if (dangerCount <= skill.Sees)
            return;
        dangers.AsSpan(0, dangerCount).Sort(static (a, b) => a.Place.LengthSquared().CompareTo(b.Place.LengthSquared()));
        dangerCount = skill.Sees;
    }

    /// <summary>A beam across the field is bright enough for whoever looks elsewhere.</summary>
    void SeeFromTheCorner()
    {
        int beams = 0;
        for (int i = 0; i < dangerCount; i++)
        {
            if (dangers[i].IsBeam)
                dangers[beams++] = dangers[i];
        }
        (dangerCount, hasOddShapes) = (beams, false);
    }

    /// <summary>What it saw a moment ago has flown on as it did then: only what is new or turned surprises it.</summary>
    void SeeLate(Vector2 ship)
    {
        Danger[] now = new Danger[dangerCount];
        for (int i = 0; i < dangerCount; i++)
            now[i] = dangers[i] with { Place = dangers[i].Place + ship };
        seenLately.Enqueue((Time.Now, now));
        // By the clock, not by frames: after slow motion it would go on seeing what was long ago.
        while (seenLately.TryPeek(out (double At, Danger[] Dangers) oldest) && oldest.At <= Time.Now - skill.Late)
            known = seenLately.Dequeue();
        float age = (float)(Time.Now - known.At);
        dangerCount = age < skill.Late + Blink ? known.Dangers.Length : 0;
        for (int i = 0; i < dangerCount; i++)
            dangers[i] = known.Dangers[i] with { Place = known.Dangers[i].Place + known.Dangers[i].Velocity * age - ship };
    }

    bool IsLookingAway()
    {
        if (Time.Now >= nextLookAway + skill.LooksAwayFor)
            nextLookAway = Time.Now + skill.LooksAwayEvery * Rng.Range(0.7f, 1.3f);
        return Time.Now >= nextLookAway;
    }
}
