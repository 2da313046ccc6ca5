namespace Vantorix.Game;

/// <summary>A list of changes to shots. Animations apply them by their index.</summary>
public class ShotConfigurator : Component
{
    public List<ShotSetting> Settings = [];

    public void ApplyShotSetting(int index) => Settings[index].ApplySettings();
}
