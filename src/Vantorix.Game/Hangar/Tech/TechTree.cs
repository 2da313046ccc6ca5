using System.Globalization;

namespace Vantorix.Game;

/// <summary>The nodes of the tech tree, from the bottom up. They are defined in data/Tables/Tech.txt.</summary>
static class TechTree
{
    /// <summary>
    /// Steps in each node. A step costs one core in the first two stages of a tech, and two cores in later ones.
    /// </summary>
    public const int StepsPerNode = 3;

    const string File = "Tables/Tech";
    const int OneCoreStages = 2;

    /// <summary>
    /// A node of the tree. Its row counts from the bottom, its stage among the nodes of the same tech.
    /// </summary>
    public sealed record Node(int Id, TechId Tech, int Stage, int Row, int[] Needs)
    {
        public int Cost => Stage < OneCoreStages ? 1 : 2;
    }

    /// <summary>A tech: its icon, and what each step adds to its strength.</summary>
    public sealed record TechInfo(string Picture, float Gain);

    static readonly Dictionary<TechId, TechInfo> Techs = [];
    static readonly List<Node> NodeList = [];

    static TechTree()
    {
        int row = 0;
        DataTable.Read(
            File,
            words =>
            {
                if (words[0] == "tech")
                {
                    float gain = float.Parse(words[3], CultureInfo.InvariantCulture);
                    Techs[Enum.Parse<TechId>(words[1])] = new TechInfo("icons/" + words[2], gain);
                }
                else
                {
                    ReadRow(words[1..], row++);
                }
            }
        );
    }

    static void ReadRow(string[] nodes, int row)
    {
        foreach (string node in nodes)
        {
            string[] parts = node.Split(':');
            TechId tech = Enum.Parse<TechId>(parts[0]);
            int[] needs =
                parts.Length < 2
                    ? []
                    : [.. parts[1].Split(',').Select(static id => int.Parse(id, CultureInfo.InvariantCulture))];
            int stage = NodeList.Count(other => other.Tech == tech);
            NodeList.Add(new Node(NodeList.Count, tech, stage, row, needs));
        }
    }

    public static IReadOnlyList<Node> Nodes => NodeList;

    public static TechInfo Of(TechId tech) => Techs[tech];

    /// <summary>Returns the mistakes in the table, for the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        if (NodeList.Count != GameNumbers.TechNodeCount || Techs.Count != GameNumbers.TechCount)
            yield return $"data/{File}.txt: {NodeList.Count} nodes and {Techs.Count} techs instead of {GameNumbers.TechNodeCount} and {GameNumbers.TechCount}";
        foreach (Node node in NodeList)
        {
            if (node.Needs.Any(required => required >= node.Id || NodeList[required].Row != node.Row - 1))
                yield return $"data/{File}.txt: node {node.Id} requires a node that is not in the row below it";
        }
        foreach ((TechId tech, TechInfo kind) in Techs)
        {
            if (!Sprite.Exists(kind.Picture))
                yield return $"data/{File}.txt: {tech} needs the sprite \"{kind.Picture}\", which does not exist";
        }
    }
}
