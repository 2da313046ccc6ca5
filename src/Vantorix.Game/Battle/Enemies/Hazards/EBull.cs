namespace Vantorix.Game;

/// <summary>An enemy's bullet: one touch costs the ship its life.</summary>
public partial class EBull : Component
{
    /// <summary>Enemy bullets end this far from the middle of the field.</summary>
    public const float limitX = 8, limitY = 14;

    public bool isFrozenBull, canPierceShield, canIgnoreDestroyers;
    public float damage, speed;
    public Enemy? fireEnemy;

    /// <summary>Ends the bullet.</summary>
    [Unbuilt("enemy bullets")]
    public void HitFlore() { }

    /// <summary>Something of the ship's that clears bullets has met it.</summary>
    [Unbuilt("enemy bullets")]
    public void DestroyByDestroyer() { }
}
