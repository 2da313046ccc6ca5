namespace Vantorix.Game;

// Gives the bot human limits: it only sees the nearest dangers, notices them late and sometimes looks away.
public sealed partial class PlayerBot
{
    /// <summary>
    /// Tolerance in seconds for the age of an observation. After a longer gap, such as while shielded, the bot knows of
    /// no dangers at first.
    /// </summary>
    const float AgeTolerance = 0.05f;

    public BotSkill Skill = BotSkill.Perfect;

    readonly Queue<(double SeenAt, Danger[] Dangers)> observations = [];
    (double SeenAt, Danger[] Dangers) lastObservation = (double.MinValue, []);
    double nextLookAwayTime;

    /// <summary>Removes the dangers that a player of this skill would not notice.</summary>
    void LimitPerception(Vector2 ship)
    {
        if (Skill.NoticeDelaySeconds > 0)
            DelayPerception(ship);
        if (Skill.SecondsBetweenLookingAway > 0 && LookAwaySometimes())
            KeepOnlyBeams();
        if (dangerCount <= Skill.MaxNoticedDangers)
            return;
        dangers
            .AsSpan(0, dangerCount)
            .Sort(static (a, b) => a.RelativePosition.LengthSquared().CompareTo(b.RelativePosition.LengthSquared()));
        dangerCount = Skill.MaxNoticedDangers;
    }

    /// <summary>Keeps only beams, which are bright enough to notice while looking away.</summary>
    void KeepOnlyBeams()
    {
        int beamCount = 0;
        for (int i = 0; i < dangerCount; i++)
        {
            if (dangers[i].IsBeam)
                dangers[beamCount++] = dangers[i];
        }
        dangerCount = beamCount;
        hasElongatedShapes = false;
    }

    /// <summary>
    /// Replaces the dangers by those of a moment ago, moved on at the speed that they had then. Only new or turning
    /// ones surprise the bot.
    /// </summary>
    void DelayPerception(Vector2 ship)
    {
        // Observations contain places in the field, because the ship moves before the bot notices them.
        Danger[] currentDangers = new Danger[dangerCount];
        for (int i = 0; i < dangerCount; i++)
            currentDangers[i] = dangers[i] with { RelativePosition = dangers[i].RelativePosition + ship };
        observations.Enqueue((Time.Now, currentDangers));
        // Compare times instead of counting frames, because the same delay takes more frames in slow motion.
        double noticedUntil = Time.Now - Skill.NoticeDelaySeconds;
        while (observations.TryPeek(out (double SeenAt, Danger[] Dangers) oldest) && oldest.SeenAt <= noticedUntil)
            lastObservation = observations.Dequeue();
        float age = (float)(Time.Now - lastObservation.SeenAt);
        bool isOutdated = age >= Skill.NoticeDelaySeconds + AgeTolerance;
        dangerCount = isOutdated ? 0 : lastObservation.Dangers.Length;
        for (int i = 0; i < dangerCount; i++)
        {
            Danger danger = lastObservation.Dangers[i];
            dangers[i] = danger with { RelativePosition = danger.RelativePosition + danger.Velocity * age - ship };
        }
    }

    /// <summary>Plans when to look away next. Returns whether the bot is looking away now.</summary>
    bool LookAwaySometimes()
    {
        if (Time.Now >= nextLookAwayTime + Skill.LookAwaySeconds)
            nextLookAwayTime = Time.Now + Skill.SecondsBetweenLookingAway * GameRandom.Range(0.7f, 1.3f);
        return Time.Now >= nextLookAwayTime;
    }
}
