namespace Vantorix.Game;

/// <summary>One to three stars side by side.</summary>
public sealed class LevelStars : Component
{
    /// <summary>The x positions of the stars, indexed by their number.</summary>
    static readonly float[][] StarPositions =
    [
        [],
        [0],
        [20, -20],
        [0, -40, 40],
    ];

    public Transform FirstStar = null!;
    public Transform SecondStar = null!;
    public Transform ThirdStar = null!;

    public void Show(int star)
    {
        HideAll();
        float[] places = star >= 0 && star < StarPositions.Length ? StarPositions[star] : [];
        Transform[] stars = [FirstStar, SecondStar, ThirdStar];
        for (int i = 0; i < places.Length; i++)
        {
            stars[i].LocalPosition = new Vector2(places[i], 0);
            stars[i].GameObject.SetActive(true);
        }
    }

    public void HideAll()
    {
        foreach (Transform star in new[] { FirstStar, SecondStar, ThirdStar })
            star.GameObject.SetActive(false);
    }
}
