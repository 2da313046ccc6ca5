namespace Vantorix.Game;

/// <summary>Armour that lasts for one wave. It is granted every third wave, and for every boss.</summary>
sealed class SpectrePlateSkill() : PassiveSkill(UniverseXTypes.PassiveSkillId.SpectrePlate)
{
    const int WavesPerGrant = 3;

    int lastGrantWave = 1;

    /// <summary>Armour that was granted with a new level also lasts for the next wave.</summary>
    bool hasNewLevel;

    protected override void ApplyLevel()
    {
        if (SkillLevel == 0)
            return;
        hasNewLevel = true;
        Grant(Mode.Run.CurrentWave);
    }

    void Grant(int wave)
    {
        Ship.Armor = SkillLevel;
        lastGrantWave = wave;
        ShowIcon(WavesPerGrant);
    }

    void OnWave(int wave)
    {
        bool isBossWave = wave % UniverseXWaves.WavesPerBoss == 0;
        if (isBossWave || wave - lastGrantWave >= WavesPerGrant)
            Grant(wave);
        else if (hasNewLevel)
        {
            hasNewLevel = false;
            lastGrantWave++;
        }
        else
        {
            Ship.Armor = 0;
            ShowIcon(lastGrantWave + WavesPerGrant - wave);
        }
    }

    protected override void SubscribeToEvents() => Mode.Run.OnWaveStarted += OnWave;

    protected override void UnsubscribeFromEvents() => Mode.Run.OnWaveStarted -= OnWave;
}
