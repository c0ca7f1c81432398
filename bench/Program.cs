using BenchmarkDotNet.Running;
using Drovnik.Bench;

if (args is ["battle", ..])
    BattleMeter.Run(args.Length > 1 ? int.Parse(args[1]) : 400);
else if (args is ["bases", ..])
    BaseMeter.Run(args.Length > 1 ? int.Parse(args[1]) : 500);
else if (args is ["sound", var file, ..])
    SoundMeter.Run(file, args.Length > 2 ? int.Parse(args[2]) : 70);
else if (args is ["overlay", ..])
    OverlayMeter.Run(args.Length > 1 ? int.Parse(args[1]) : 400);
else
    BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
