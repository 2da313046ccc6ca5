/*
 * Turns a text file into bullets: a column sets the angle and a row the time of firing, so the
 * picture forms as the bullets fly. The pattern reads the file on its first run, keeps the rows
 * for later runs, and stops early when no bullet is available.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Draws a picture in bullets from a text file, in which each star is a bullet. The last line is fired first.
/// </summary>
public class SkarvelPaintShot : SkarvelRoutineShot
{
    /// <summary>Path of the text file under data/.</summary>
    public string _PaintDataText = "";
    public float _PaintCenterAngle = 180;
    public float _BetweenAngle = 3;
    public float _NextLineDelay = 0.1f;

    List<string>? rows;
    string rowsFile = "";

    protected override (bool, string) RequiredNumbers =>
        (_BulletSpeed > 0 && _PaintDataText != "", "BulletSpeed or PaintDataText");

    protected override void Aim(float angle) => _PaintCenterAngle = angle;

    protected override IEnumerator Pattern()
    {
        // The rows are read again only when the path changes, so edits to the same file are not
        // seen by a shot that has already read it.
        if (rows == null || rowsFile != _PaintDataText)
        {
            rows = Read(Assets.Text(_PaintDataText) ?? "");
            rowsFile = _PaintDataText;
        }
        if (rows.Count == 0)
            yield break;
        // The first row fired sets the start angle for all rows, which keeps their columns
        // aligned. With the defaults, five columns run from 174 to 186.
        int width = rows[0].Length;
        float startAngle =
            width % 2 == 0
                ? _PaintCenterAngle - (_BetweenAngle * width * 0.5f + _BetweenAngle * 0.5f)
                : _PaintCenterAngle - _BetweenAngle * (width / 2);
        for (int row = 0; row < rows.Count; row++)
        {
            if (row > 0 && _NextLineDelay > 0)
                yield return Pause(_NextLineDelay);
            for (int column = 0; column < rows[row].Length; column++)
            {
                if (rows[row][column] == '*' && !Fire(_BulletSpeed, startAngle + _BetweenAngle * column))
                    yield break;
            }
        }
    }

    internal static List<string> Read(string text)
    {
        if (text.Length == 0)
            Log.Warning("Cannot load paint data because PaintDataText file is empty.");
        string[] lines = text.Split(['\n', '\r'], StringSplitOptions.RemoveEmptyEntries);
        // Lines that start with # are left out. Reading the first character needs the empty lines
        // to be removed before.
        List<string> pictureLines = [.. lines.Where(static line => line[0] != '#')];
        pictureLines.Reverse();
        return pictureLines;
    }
}

/// <inheritdoc cref="SkarvelNwayLockOnShot"/>
public class SkarvelPaintLockOnShot : SkarvelPaintShot
{
    protected override bool LocksOn => true;
}
