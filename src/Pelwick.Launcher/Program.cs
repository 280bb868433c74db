using Pelwick.Platform;

Log.Info("Pelwick");
