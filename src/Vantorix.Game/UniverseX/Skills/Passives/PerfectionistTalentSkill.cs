namespace Vantorix.Game;

/// <summary>
/// A talent that grants an additional card after five waves without a loss of health. It does so twice in a run.
/// </summary>
sealed class PerfectionistTalentSkill : UniverseXSkill
{
    const int MaxExtraCards = 2;
    const int WavesPerCard = 5;

    /// <summary>Health when the run began. Losing health that was gained beyond it does no harm.</summary>
    int startHealth;
    int latestHealth;

    /// <summary>The wave in which the ship last lost health or earned a card. The next five count from there.</summary>
    int countedFromWave;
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
        UniverseXManager.Instance.Run.OnWaveStarted += GrantCardIfDue;
        UniverseXShipStats.Instance.OnHealthChange += OnHealthChange;
        Screen?.Animations.ShowTalent(UniverseXTypes.TalentSkillId.Perfectionist);
    }

    void GrantCardIfDue(int wave)
    {
        if (wave - countedFromWave < WavesPerCard)
            return;
        countedFromWave = UniverseXShipStats.Instance.ReachedWave;
        UniverseXRun.Instance?.AddExtraCard();
        Screen?.PlayShipEffect(UniverseXRunScreen.ShipEffect.ExtraCardGained);
        grantedCards++;
        if (grantedCards == MaxExtraCards)
            Stop();
    }

    void OnHealthChange(int health)
    {
        bool wasHealed = health > latestHealth;
        if (health < startHealth && !wasHealed)
            countedFromWave = UniverseXShipStats.Instance.ReachedWave;
        latestHealth = health;
    }

    public override void Stop()
    {
        base.Stop();
        if (!isSubscribed)
            return;
        isSubscribed = false;
        UniverseXManager.Instance.Run.OnWaveStarted -= GrantCardIfDue;
        UniverseXShipStats.Instance.OnHealthChange -= OnHealthChange;
        Screen?.Animations.HideTalent(UniverseXTypes.TalentSkillId.Perfectionist);
    }
}
