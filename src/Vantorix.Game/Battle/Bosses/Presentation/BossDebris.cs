namespace Vantorix.Game;

/// <summary>Throws the pieces of a destroyed boss apart and shows its final explosion.</summary>
public sealed class BossDebris : Component
{
    /// <summary>Seconds until the pieces have disappeared.</summary>
    const float PieceLifetime = 4;

    public List<GameObject> Pieces = [];

    /// <summary>
    /// Whether copies of the pieces fly apart, while the boss itself stays whole until it is removed.
    /// </summary>
    public bool ShouldThrowCopies;

    /// <summary>Least and greatest spin of a piece.</summary>
    public float[] SpinRange = [2, 3];
    public float Force = 6;
    public float Gravity = 1;

    /// <summary>Added to the random direction of each piece.</summary>
    public Vector2 DirectionOffset = new(0, 2);

    /// <summary>Sprites that are no longer clipped by their mask when the pieces fly apart.</summary>
    public List<SpriteRenderer> UnmaskedSprites = [];

    /// <summary>Template of the final explosion, unless <see cref="ExplosionEffect"/> is set.</summary>
    public string ExplosionTemplate = "";
    public ParticleSystem? ExplosionEffect;

    /// <summary>
    /// Throws the pieces apart. They belong to an object of their own, because they outlive the boss.
    /// </summary>
    public void FlyApart()
    {
        UnmaskedSprites.ForEach(static renderer => renderer.Mask = null);
        GameObject remains = new("Remains of " + Name);
        foreach (GameObject piece in Pieces)
        {
            if (piece.Exists() && piece.IsActive)
                ThrowPiece(ShouldThrowCopies ? Templates.Clone(piece, piece.Transform.Parent) : piece);
        }
        Explode(remains.Transform);
        remains.Destroy(PieceLifetime);
    }

    void ThrowPiece(GameObject piece)
    {
        SpriteRenderer? renderer = piece.GetInChildren<SpriteRenderer>();
        GameObject holder = new("Fragment - " + piece.Name);
        holder.Transform.Position = renderer?.Bounds.Center ?? piece.Transform.Position;
        piece.Transform.SetParent(holder.Transform);
        foreach (Component component in piece.GetAllInChildren<Component>(inactive: true))
        {
            if (component is Collider or Enemy or BossArmour or Animator)
                component.Enabled = false;
        }
        float x = Wreckage.RandomizeSign(GameRandom.Range(0.5f, 1));
        float y = Wreckage.RandomizeSign(GameRandom.Range(0.5f, 1));
        Vector2 direction = DirectionOffset + new Vector2(x, y);
        Wreckage.Throw(holder, direction * Wreckage.VaryForce(Force), SpinRange, Gravity);
        holder.ShrinkAway(PieceLifetime);
    }

    void Explode(Transform remains)
    {
        if (ExplosionEffect != null)
        {
            ExplosionEffect.Transform.SetParent(remains);
            ExplosionEffect.GameObject.SetActive(true);
            ExplosionEffect.Play();
        }
        else if (ExplosionTemplate != "")
        {
            Templates
                .Create(ExplosionTemplate, Transform.Position, parent: remains)
                .GetInChildren<ParticleSystem>()
                ?.Play();
        }
    }
}
