namespace Vantorix.Game;

/// <summary>Heals one hit point every few waves.</summary>
sealed class RegenModuleSkill() : PassiveSkill(CONSTANTS.PASSIVE_SKILL.REGEN_MODULE)
{
    int healCounter;

    int WavesPerHeal => 7 - SkillLevel;

    protected override void OnLevel()
    {
        if (SkillLevel > 0)
            Heal(Mode.CurrentWave);
    }

    void Heal(int wave)
    {
        healCounter = wave;
        Ship.Heal(1);
        Show(WavesPerHeal);
    }

    void OnWave(int wave)
    {
        if (wave - healCounter >= WavesPerHeal)
            Heal(wave);
        else
            Show(healCounter + WavesPerHeal - wave);
    }

    protected override void Follow() => Mode.OnStartWave += OnWave;

    protected override void Unfollow() => Mode.OnStartWave -= OnWave;
}
