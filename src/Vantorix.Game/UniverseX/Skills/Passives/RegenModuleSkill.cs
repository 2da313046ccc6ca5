/*
 * Heals once whenever a level above 0 is applied, then again from OnWaveStarted, counting from
 * lastHealWave; between heals, the icon shows the waves left.
 */
namespace Vantorix.Game;

/// <summary>Heals one hit point every few waves.</summary>
sealed class RegenModuleSkill() : PassiveSkill(UniverseXTypes.PassiveSkillId.RegenModule)
{
    int lastHealWave;

    /// <summary>
    /// Level 1 waits 6 waves, level 5 only 2.
    /// </summary>
    int WavesPerHeal => 7 - SkillLevel;

    protected override void ApplyLevel()
    {
        if (SkillLevel > 0)
            Heal(Mode.Run.CurrentWave);
    }

    void Heal(int wave)
    {
        lastHealWave = wave;
        Ship.Heal(1);
        ShowIcon(WavesPerHeal);
    }

    void OnWave(int wave)
    {
        // At level 3, after a heal in wave 10, wave 12 shows 2 and wave 14 heals.
        if (wave - lastHealWave >= WavesPerHeal)
            Heal(wave);
        else
            ShowIcon(lastHealWave + WavesPerHeal - wave);
    }

    protected override void SubscribeToEvents() => Mode.Run.OnWaveStarted += OnWave;

    protected override void UnsubscribeFromEvents() => Mode.Run.OnWaveStarted -= OnWave;
}
