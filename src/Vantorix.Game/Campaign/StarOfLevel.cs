namespace Vantorix.Game;

/// <summary>One to three stars side by side.</summary>
public sealed class StarOfLevel : Component
{
    /// <summary>The x positions of the stars, indexed by their number.</summary>
    static readonly float[][] StarPositions =
    [
        [],
        [0],
        [20, -20],
        [0, -40, 40],
    ];

    public Transform star1 = null!;
    public Transform star2 = null!;
    public Transform star3 = null!;

    public void Show(int star)
    {
        HiddenAll();
        float[] places = star >= 0 && star < StarPositions.Length ? StarPositions[star] : [];
        Transform[] stars = [star1, star2, star3];
        for (int i = 0; i < places.Length; i++)
        {
            stars[i].LocalPosition = new Vector2(places[i], 0);
            stars[i].GameObject.SetActive(true);
        }
    }

    public void HiddenAll()
    {
        foreach (Transform star in new[] { star1, star2, star3 })
            star.GameObject.SetActive(false);
    }
}
