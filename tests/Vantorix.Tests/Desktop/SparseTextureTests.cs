/*
 * Checks that a mostly empty picture is split into small boxes, and that a quad cut down to such a
 * box shows the right piece of the texture. Boxes are given in fractions of the picture, from 0 to
 * 1. The quads show only a section of it, once upright and twice mirrored.
 */
using System.Numerics;
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class SparseTextureTests
{
    [Theory]
    [InlineData(0.1f, 0.9f, 0.5f, 0.2f)]
    [InlineData(0.5f, 0.9f, 0.1f, 0.2f)]
    [InlineData(0.5f, 0.2f, 0.1f, 0.9f)]
    public void Sparse_picture_is_split_into_parts_that_show_every_star_once_in_its_place(
        float left,
        float bottom,
        float right,
        float top
    )
    {
        SparseTexture parts = SparseTexture.TryCreate(PictureCacheTests.Stars())!;
        Assert.True(parts.Boxes.Sum(static b => b.Area) < 0.1f);
        // The upper bounds are exclusive, so a star on the border between two boxes would count
        // for one of them.
        Assert.All(
            new[] { (0f, 0f), (15 / 300f, 16 / 500f), (0.5f, 260 / 500f), (299 / 300f, 499 / 500f) },
            star =>
                Assert.Single(
                    parts.Boxes,
                    b => star.Item1 >= b.Min.X && star.Item1 < b.Max.X && star.Item2 >= b.Min.Y && star.Item2 < b.Max.Y
                )
        );

        Quad whole = new()
        {
            Center = new(1, 2),
            AxisX = new(3, 0),
            AxisY = new(0, 5),
            TextureArea = new Vector4(left, bottom, right, top),
        };
        foreach (Quad part in parts.Boxes.Select(b => SparseTexture.GetPartInBox(whole, b)))
        {
            foreach (int side in (int[])[-1, 1])
            {
                // Gives the part's corner relative to the whole quad, from -1 to 1 on each axis.
                // At 0, halfway between left 0.1 and right 0.5, the texture must be at 0.3. Two
                // opposite corners are enough, as the quad is upright.
                Vector2 at = (part.Center + side * (part.AxisX + part.AxisY) - whole.Center) / new Vector2(3, 5);
                Vector2 expected = new(
                    float.Lerp(left, right, (at.X + 1) / 2),
                    float.Lerp(bottom, top, (at.Y + 1) / 2)
                );
                Assert.True(
                    Vector2.Distance(
                        expected,
                        side < 0
                            ? new(part.TextureArea.X, part.TextureArea.Y)
                            : new(part.TextureArea.Z, part.TextureArea.W)
                    ) < 1e-5f
                );
            }
        }
    }
}
