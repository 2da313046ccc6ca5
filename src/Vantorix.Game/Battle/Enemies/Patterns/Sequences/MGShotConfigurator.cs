namespace Vantorix.Game;

/// <summary>Changes of shots, to be applied by number.</summary>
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
