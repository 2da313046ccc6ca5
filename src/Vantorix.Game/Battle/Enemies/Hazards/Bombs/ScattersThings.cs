using System.Collections;

namespace Vantorix.Game;

/// <summary>Lets things appear all over the field, for as long as it is on: somewhere at random, and now and then where the ship is.</summary>
public class ScattersThings : Component
{
    const float AtShip = 0.2f, Edge = 0.7f;

    public string template = "";
    public float gap = 0.5f;
    public int[] atOnce = [1, 1];

    /// <summary>How high they may appear, of the half height of the field.</summary>
    public float highest = 0.45f;

    protected override void OnEnable() => StartRoutine(Run());

    IEnumerator Run()
    {
        while (true)
        {
            for (int i = atOnce.GetRandomBetween(); i > 0; i--)
                Pools.Spawn(template, Rng.Value < AtShip && TheShip.Transform is { } ship ? ship.Position : Anywhere());
            yield return Wait.Seconds(gap);
        }
    }

    Vector2 Anywhere()
    {
        float width = GameManager.screenHalfWidth - Edge, height = GameManager.screenHalfHeight;
        return new Vector2(Rng.Range(-width, width), Rng.Range(Edge - height, highest * height));
    }
}
