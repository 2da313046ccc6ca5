namespace Vantorix.Game;

/// <summary>
/// A talent that grants an additional card after five waves without a loss of health. It does so twice in a run.
/// </summary>
sealed class PerfectionistTalentSkill : UniverseXSkill
{
    const int MaxExtraCards = 2;
    const int WavesPerCard = 5;

    int startHealth;
    int latestHealth;
    int undamagedSinceWave;
    int grantedCards;
    bool isSubscribed;

    public override SkillCategory Category => SkillCategory.Talent;

    static UniverseXRunScreen? Screen => UniverseXRunScreen.Instance;

    public override void StartSkill()
    {
        if (isSubscribed)
            return;
        isSubscribed = true;
        startHealth = UniverseXShipStats.Instance.CurrentHealth;
        latestHealth = startHealth;
        UniverseXManager.Instance.Run.OnWaveStarted += OnWaveChange;
        UniverseXShipStats.Instance.OnHealthChange += OnHealthChange;
        Screen?.Animations.ShowBonus(UniverseXTypes.TalentSkillId.Perfectionist, true);
    }

    void OnWaveChange(int wave)
    {
        if (wave - undamagedSinceWave < WavesPerCard)
            return;
        undamagedSinceWave = UniverseXShipStats.Instance.ReachedWave;
        UniverseXRun.Instance?.AddExtraCard();
        Screen?.PlayShipEffect(UniverseXRunScreen.ShipEffect.ExtraCardGained);
        grantedCards++;
        if (grantedCards == MaxExtraCards)
            Stop();
    }

    void OnHealthChange(int hp)
    {
        bool wasHealed = hp > latestHealth;
        if (hp < startHealth && !wasHealed)
            undamagedSinceWave = UniverseXShipStats.Instance.ReachedWave;
        latestHealth = hp;
    }

    public override void Stop()
    {
        base.Stop();
        if (!isSubscribed)
            return;
        isSubscribed = false;
        UniverseXManager.Instance.Run.OnWaveStarted -= OnWaveChange;
        UniverseXShipStats.Instance.OnHealthChange -= OnHealthChange;
        Screen?.Animations.ShowBonus(UniverseXTypes.TalentSkillId.Perfectionist, false);
    }
}
