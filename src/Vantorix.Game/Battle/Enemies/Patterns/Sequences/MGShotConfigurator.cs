namespace Vantorix.Game;

/// <summary>A list of changes to shots, which are applied by index.</summary>
public class MGShotConfigurator : Component
{
    public List<MGBossVariant_ShotSetting> settings = [];

    public void ApplyShotSetting(int index) => settings[index].ApplySettings(null);

    public void SetDefaults()
    {
        foreach (MGBossVariant_ShotSetting setting in settings)
            setting.SetDefaults();
    }
}
