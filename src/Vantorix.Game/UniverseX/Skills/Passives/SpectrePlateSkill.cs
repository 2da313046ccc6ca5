namespace Vantorix.Game;

/// <summary>Armour that lasts for one wave. It is granted every third wave, and for every boss.</summary>
sealed class SpectrePlateSkill() : PassiveSkill(CONSTANTS.PASSIVE_SKILL.SPECTRE_PLATE)
{
    const int WaveCooldown = 3;

    int lastActiveWave = 1;
    bool isLevelUp;

    protected override void OnLevel()
    {
        if (SkillLevel == 0)
            return;
        isLevelUp = true;
        Grant(Mode.CurrentWave);
    }

    void Grant(int wave)
    {
        Ship.Armor = SkillLevel;
        lastActiveWave = wave;
        Show(WaveCooldown);
    }

    /// <summary>Armour that was granted with a new level also lasts for the next wave.</summary>
    void OnWave(int wave)
    {
        if (wave % LevelPathSO.WavesPerBoss == 0 || wave - lastActiveWave >= WaveCooldown)
        {
            Grant(wave);
            return;
        }
        if (isLevelUp)
        {
            isLevelUp = false;
            lastActiveWave++;
            return;
        }
        Ship.Armor = 0;
        Show(lastActiveWave + WaveCooldown - wave);
    }

    protected override void Follow() => Mode.OnStartWave += OnWave;

    protected override void Unfollow() => Mode.OnStartWave -= OnWave;
}
