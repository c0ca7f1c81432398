using BenchmarkDotNet.Running;
using Drovnik;
using Drovnik.Bench;

if (args is ["battle", ..])
    BattleMeter.Run(args.Length > 1 ? int.Parse(args[1]) : 400);
else if (args is ["bases", ..])
    BaseMeter.Run(args.Length > 1 ? int.Parse(args[1]) : 500);
else if (args is ["sound", var file, ..])
    SoundMeter.Run(file, args.Length > 2 ? int.Parse(args[2]) : 70);
else if (args is ["overlay", ..])
    OverlayMeter.Run(args.Length > 1 ? int.Parse(args[1]) : 400);
else if (args is ["brains", ..])
    BrainMeter.Run(args.Length > 1 ? int.Parse(args[1]) : 100);
else if (args is ["match", var map, .. var levels])
    MachineMatch.Watch(new(int.Parse(map), [.. levels.Select(level => Enum.Parse<AIDifficulty>(level, ignoreCase: true))], KeepsVictim: true), 60f);
else if (args is ["levels", ..])
    LevelMeter.Run(args.Length > 1 ? int.Parse(args[1]) : 20, args.Length > 2 ? int.Parse(args[2]) : Math.Max(1, Environment.ProcessorCount / 2),
        args.Length > 3 ? Enum.Parse<AIDifficulty>(args[3], ignoreCase: true) : null);
else if (args is ["level", var level, var number, ..])
    LevelMeter.Play(Enum.Parse<AIDifficulty>(level), int.Parse(number), watch: args.Length > 3);
else if (args is ["draw"])
    DrawMeter.Run();
else
    BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
