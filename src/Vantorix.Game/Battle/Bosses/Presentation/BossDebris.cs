namespace Vantorix.Game;

/// <summary>Throws the pieces of a destroyed boss apart and shows its final explosion.</summary>
public sealed class BossDebris : Component
{
    /// <summary>Seconds until the pieces have disappeared.</summary>
    const float PieceLifetime = 4;

    public List<GameObject> Pieces = [];

    /// <summary>Whether copies of the pieces fly apart. The boss itself then stays whole until it is removed.</summary>
    public bool ShouldThrowCopies;

    /// <summary>Sprites that are no longer clipped by their mask when the pieces fly apart.</summary>
    public List<SpriteRenderer> UnmaskedSprites = [];

    /// <summary>Least and greatest spin of a piece.</summary>
    public float[] SpinRange = [2, 3];
    public float Force = 6;
    public float Gravity = 1;

    /// <summary>Added to the random direction of each piece.</summary>
    public Vector2 DirectionOffset = new(0, 2);

    /// <summary>Template of the final explosion.</summary>
    public string ExplosionTemplate = "";

    public void FlyApart()
    {
        UnmaskedSprites.ForEach(static renderer => renderer.Mask = null);
        foreach (GameObject piece in Pieces)
        {
            if (piece.Exists() && piece.IsActive)
                ThrowPiece(ShouldThrowCopies ? Templates.Clone(piece, piece.Transform.Parent) : piece);
        }
        if (ExplosionTemplate != "")
            Explode();
    }

    /// <summary>Throws a piece in a random direction. It leaves the boss, which is about to be removed.</summary>
    void ThrowPiece(GameObject piece)
    {
        SpriteRenderer? renderer = piece.GetInChildren<SpriteRenderer>();
        // Spins around the middle of the sprite.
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

    void Explode()
    {
        GameObject explosion = Templates.Create(ExplosionTemplate, Transform.Position);
        explosion.GetInChildren<ParticleSystem>()?.Play();
        explosion.Destroy(PieceLifetime);
    }
}
