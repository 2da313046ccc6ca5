namespace Vantorix.Game;

/// <summary>Dims the fires on a boss's destroyed parts, so that the parts still fighting remain visible.</summary>
public class PartFireDimmer : Component
{
    public float DimmedAlpha = 0.35f;

    public void Dim()
    {
        foreach (BossPart part in GetInParent<BossController>()?.ChildParts ?? [])
        {
            if (part.FireEffect.Exists())
                part.FireEffect.StartColor = part.FireEffect.StartColor.WithAlpha(DimmedAlpha);
        }
    }
}
