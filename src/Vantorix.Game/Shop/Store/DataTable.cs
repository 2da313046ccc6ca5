namespace Vantorix.Game;

/// <summary>Tables as text: a row a line, its words parted by spaces, remarks behind a "#".</summary>
static class DataTable
{
    public static IEnumerable<string[]> Rows(string name) =>
        (Assets.Text(name) ?? throw new FileNotFoundException($"data/{name}.txt is missing")).Split('\n')
            .Select(static line => line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            .Where(static words => words.Length > 0);
}
