namespace Vantorix.Game;

/// <summary>Experience that the pilots aboard have gained.</summary>
public sealed class PilotsResultPanel : Component
{
    public PilotExperiencePanel ExperiencePanel = null!;

    protected override void Start() => ExperiencePanel.Show(BattleScreen.Instance?.PilotExperienceGained ?? 0);
}
