namespace Vantorix.Game;

/// <summary>A list of changes to shots, which are applied by index.</summary>
public class ShotConfigurator : Component
{
    public List<ShotSetting> Settings = [];

    public void ApplyShotSetting(int index) => Settings[index].ApplySettings(null);

    public void SetDefaults()
    {
        foreach (ShotSetting setting in Settings)
            setting.SetDefaults();
    }
}
