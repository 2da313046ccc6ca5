namespace Vantorix.Game;

/// <summary>The red dot on a button that leads to the hangar.</summary>
public sealed class HangarRedDot : Component
{
    public GameObject RedDot = null!;

    protected override void Start() => Refresh();

    public void Refresh() => RedDot.SetActive(HomeEntries.Hangar.HasRedDot);
}
