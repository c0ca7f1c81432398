/*
 * Runs the one measurement that the first argument names and takes its settings from the arguments
 * after it. Number, Battlefield and Level turn those texts into values; what they can't read
 * throws and ends the program, as nothing here catches it. A missing or unknown command, or one
 * whose guard finds too few arguments, ends at the list of commands.
 */
using Drovnik;
using Drovnik.Bench;

switch (args.FirstOrDefault())
{
    case "battle":
        BattleMeter.Run(unitsASide: Number(1, 400));
        break;
    case "bases":
        BaseMeter.Run(vehicles: Number(1, 500));
        break;
    case "brains":
        BrainMeter.Run(unitsASide: Number(1, 100));
        break;
    case "overlay":
        OverlayMeter.Run(unitsASide: Number(1, 400));
        break;
    case "guide":
        GuideMeter.Run(menuSeconds: Number(1, 5));
        break;
    case "network":
        NetworkMeter.Run(units: Number(1, 400));
        break;
    case "draw":
        DrawMeter.Run();
        break;
    case "sound" when args.Length > 1:
        SoundMeter.Run(args[1], unitsASide: Number(2, 70));
        break;
    case "match" when args.Length > 2:
        // Each argument from the third on is the level of one machine side, so their count sets
        // the number of sides.
        MachineMatch.Watch(new(Battlefield(args[1]), [.. args[2..].Select(Level)], KeepsVictim: true), 60f);
        break;
    case "levels":
        // Half the processors by default, but at least one: a single core would give 1 / 2 = 0.
        LevelMeter.Run(matches: Number(1, 20), atOnce: Number(2, Math.Max(1, Environment.ProcessorCount / 2)), args.Length > 3 ? Level(args[3]) : null);
        break;
    case "level" when args.Length > 2:
        // Any fourth argument turns watching on; its text isn't looked at.
        LevelMeter.Play(Level(args[1]), Number(2, 0), watch: args.Length > 3);
        break;
    default:
        Console.WriteLine("""
            Measures parts of the game; what stands in brackets may be left out.

            battle [units a side]             a step of the whole game
            bases [vehicles]                  buildings, and keeping vehicles out of them
            brains [units a side]             the machine sides' thinking
            overlay [units a side]            what lies over the battle
            guide [seconds in the menu]       opening the guide and turning its pages
            network [units]                   a match of six players, for its host and his line
            draw                              the renderer, against a bare loop
            sound FILE.wav [units a side]     how loud a battle is
            match MAP LEVEL...                one match of machine sides, minute by minute
            levels [matches] [at once] [one]  how often each level beats the one below it
            level LEVEL NUMBER [watch]        one match of those
            """);
        break;
}

// The command itself is at place 0: "battle" gives the usual 400, "battle 50" gives 50.
int Number(int place, int usual) => args.Length > place ? int.Parse(args[place]) : usual;

// A number is taken as the map's index as it stands; other text is compared with the maps' ids,
// ignoring case, and the position found is the index.
static int Battlefield(string wish)
{
    if (int.TryParse(wish, out int number))
        return number;
    string[] names = [.. Enumerable.Range(0, MapProfile.Count).Select(map => MapProfile.At(map).Id)];
    int named = Array.FindIndex(names, name => name.Equals(wish, StringComparison.OrdinalIgnoreCase));
    return named >= 0 ? named : throw new ArgumentException($"No battlefield is called {wish}: there are {string.Join(", ", names)}");
}

static AIDifficulty Level(string name) => Enum.Parse<AIDifficulty>(name, ignoreCase: true);
