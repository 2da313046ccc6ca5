namespace Vantorix.Game;

/// <summary>
/// A talent that grants an additional card after five waves without a loss of health. It does so twice in a run.
/// </summary>
sealed class PerfectionistTalentSkill : UniverseXSkill
{
    const int MaxExtraCards = 2;
    const int WavesPerCard = 5;

    int startHp;
    int latestHp;
    int unhurtSinceWave;
    int grantedCards;
    bool isSubscribed;

    public override Category SkillType => Category.Talent;

    static UniverseXRunScreen? Screen => UniverseXRunScreen.Instance;

    public override void StartSkill()
    {
        if (isSubscribed)
            return;
        isSubscribed = true;
        startHp = UniverseXShipStats.Instance.CurrentHp;
        latestHp = startHp;
        UniverseXManager.Instance.OnWaveStarted += OnWaveChange;
        UniverseXShipStats.Instance.OnHpChange += OnHpChange;
        Screen?.Animations.ShowBonus(UniverseXTypes.TalentSkillId.PERFECTIONIST, true);
    }

    void OnWaveChange(int wave)
    {
        if (wave - unhurtSinceWave < WavesPerCard)
            return;
        unhurtSinceWave = UniverseXShipStats.Instance.ReachedWave;
        UniverseXRun.Instance?.AddExtraCard();
        Screen?.PlayShipEffect(UniverseXRunScreen.ShipEffect.SkillPointGained);
        grantedCards++;
        if (grantedCards == MaxExtraCards)
            Stop();
    }

    void OnHpChange(int hp)
    {
        bool wasHealed = hp > latestHp;
        if (hp < startHp && !wasHealed)
            unhurtSinceWave = UniverseXShipStats.Instance.ReachedWave;
        latestHp = hp;
    }

    public override void Stop()
    {
        base.Stop();
        if (!isSubscribed)
            return;
        isSubscribed = false;
        UniverseXManager.Instance.OnWaveStarted -= OnWaveChange;
        UniverseXShipStats.Instance.OnHpChange -= OnHpChange;
        Screen?.Animations.ShowBonus(UniverseXTypes.TalentSkillId.PERFECTIONIST, false);
    }
}
