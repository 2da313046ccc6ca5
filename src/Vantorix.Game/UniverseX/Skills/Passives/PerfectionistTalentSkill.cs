namespace Vantorix.Game;

/// <summary>
/// A talent that grants an additional card after five waves without a loss of health, twice in a run.
/// </summary>
sealed class PerfectionistTalentSkill : UniverseXSkill
{
    const int SKILL_POINT_MAX = 2;
    const int WavesToPoint = 5;

    int shipHp;
    int latestHp;
    int waveStart;
    int currentSkillPoint;
    bool isFollowing;

    public override TYPE SkillType => TYPE.TALENT;

    static UIUniverseXGameplay.Post? Screen => UniverseXEvent.ReadPost<UIUniverseXGameplay.Post>();

    public override void SkillExecute()
    {
        if (isFollowing)
            return;
        isFollowing = true;
        shipHp = latestHp = ShipStatsManager.Instance.hp;
        UniverseXManager.Instance.OnStartWave += OnWaveChange;
        ShipStatsManager.Instance._OnHpChange += OnHpChange;
        Screen?.UpdateTalentSkill?.Invoke(CONSTANTS.TALENT_SKILL.PERFECTIONIST, true);
    }

    void OnWaveChange(int wave)
    {
        if (wave - waveStart < WavesToPoint)
            return;
        waveStart = ShipStatsManager.Instance.Level;
        UniverseXGameplay.instance?.AddSkillPoint();
        Screen?.PlayCharacterVFX?.Invoke(UIUniverseXGameplay.SkillPointEffect);
        if (++currentSkillPoint == SKILL_POINT_MAX)
            Stop();
    }

    /// <summary>A healed ship was not hit, even if its health is still below the initial value.</summary>
    void OnHpChange(int hp)
    {
        if (hp < shipHp && hp <= latestHp)
            waveStart = ShipStatsManager.Instance.Level;
        latestHp = hp;
    }

    public override void Stop()
    {
        base.Stop();
        if (!isFollowing)
            return;
        isFollowing = false;
        UniverseXManager.Instance.OnStartWave -= OnWaveChange;
        ShipStatsManager.Instance._OnHpChange -= OnHpChange;
        Screen?.UpdateTalentSkill?.Invoke(CONSTANTS.TALENT_SKILL.PERFECTIONIST, false);
    }
}
