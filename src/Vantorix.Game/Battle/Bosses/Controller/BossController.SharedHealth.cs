namespace Vantorix.Game;

// Health of bosses that many players share.
public partial class BossController
{
    /// <summary>Sets the health of each part. The boss's health is their sum.</summary>
    public void SetHealthByPart(List<long> healthByPart)
    {
        int count = Math.Min(ChildParts.Count, healthByPart.Count);
        Health = MaxHealth = healthByPart.Take(count).Sum();
        DistributeHealth();
        for (int i = 0; i < count; i++)
        {
            ChildParts[i].TrackedHealth = healthByPart[i];
            ChildParts[i].DamageTaken = 0;
        }
        Health = MaxHealth;
        IsHealthPreset = true;
    }

    public List<long> GetDamageByPart() => [.. ChildParts.Select(static part => (long)part.DamageTaken)];
}
